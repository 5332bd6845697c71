import type { ComponentProps } from 'react';
import { ButtonBorder } from '#design/Button';
import { buttonWidth } from './actionButton';

interface ConnectButtonProps extends Pick<ComponentProps<typeof ButtonBorder>, 'disabled' | 'onClick'> {
  resourceName: string;
}

/** Connects without a question. */
export function ConnectButton({ resourceName, ...button }: ConnectButtonProps) {
  return (
    <ButtonBorder
      size="small"
      textTransform="none"
      width={buttonWidth}
      aria-label={`Connect to ${resourceName}`}
      {...button}
    >
      Connect
    </ButtonBorder>
  );
}
