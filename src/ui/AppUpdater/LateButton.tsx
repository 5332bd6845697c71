import { useState } from 'react';
import { ButtonPrimary, type ButtonProps } from '#design/Button';

const STRAY_CLICK_MS = 500;

/**
 * Appears by itself where another button stood, so a click of its first moment was meant for that one. Here it could end
 * every open session, for a restart.
 */
export function LateButton({ onClick, ...rest }: ButtonProps) {
  const [shownAt] = useState(() => performance.now());
  const isStray = ({ timeStamp }: { timeStamp: number }) => timeStamp - shownAt <= STRAY_CLICK_MS;
  return <ButtonPrimary {...rest} onClick={(event) => !isStray(event) && onClick?.(event)} />;
}
