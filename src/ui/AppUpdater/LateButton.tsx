import { useState } from 'react';
import { ButtonPrimary, type ButtonProps } from '#design/Button';

const STRAY_CLICK_MS = 500;

/**
 * A button that appears by itself where another one stood. A click of its first moment was meant for that one, and could
 * restart the application, which ends every open session.
 */
export function LateButton({ onClick, ...rest }: ButtonProps) {
  const [shownAt] = useState(() => performance.now());
  const isStray = ({ timeStamp }: { timeStamp: number }) => timeStamp - shownAt <= STRAY_CLICK_MS;
  return <ButtonPrimary {...rest} onClick={(event) => !isStray(event) && onClick?.(event)} />;
}
