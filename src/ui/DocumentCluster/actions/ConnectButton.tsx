import type { ComponentProps } from 'react';
import { ButtonBorder } from '#design/Button';
import { buttonWidth } from './actionButton';

/** Connects without a question. */
export function ConnectButton(props: Pick<ComponentProps<typeof ButtonBorder>, 'disabled' | 'onClick'>) {
  return (
    <ButtonBorder size="small" textTransform="none" width={buttonWidth} {...props}>
      Connect
    </ButtonBorder>
  );
}
