import type { ReactNode } from 'react';
import { Button, type ButtonProps } from '../Button';

/** What an alert or a toast offers to do. */
export interface AlertAction {
  /** What the button shows. */
  content: ReactNode;
  /** An address that opens in a new window. */
  href?: string;
  onClick?: () => void;
  isDisabled?: boolean;
}

interface ActionButtonProps
  extends Pick<ButtonProps, 'fill' | 'intent' | 'inputAlignment' | 'disabled' | 'title'> {
  action: AlertAction;
}

export function ActionButton({
  action: { content, href, onClick, isDisabled },
  ...button
}: ActionButtonProps) {
  const link = href === undefined ? {} : ({ as: 'a', href, target: '_blank', rel: 'noreferrer' } as const);
  return (
    <Button disabled={isDisabled} {...button} {...link} onClick={onClick}>
      {content}
    </Button>
  );
}
