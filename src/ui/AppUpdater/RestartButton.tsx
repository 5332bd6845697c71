import { type MouseEvent, useState } from 'react';
import { ButtonPrimary, type ButtonProps } from '#design/Button';
import { useAppContext } from '../hooks/useAppContext';

const STRAY_CLICK_MS = 500;

interface RestartButtonProps extends Pick<ButtonProps, 'block' | 'size'> {
  isRestarting: boolean;
}

/**
 * Restarts the application in its new version, which ends every open session. It appears by itself where another button
 * stood, and a click of its first moment was meant for that one.
 */
export function RestartButton({ isRestarting, ...layout }: RestartButtonProps) {
  const { mainProcessClient } = useAppContext();
  const [shownAt] = useState(() => performance.now());
  function restart({ timeStamp }: MouseEvent): void {
    if (timeStamp - shownAt > STRAY_CLICK_MS) void mainProcessClient.quitAndInstallAppUpdate();
  }
  return (
    <ButtonPrimary {...layout} disabled={isRestarting} onClick={restart}>
      {isRestarting ? 'Restarting…' : 'Restart'}
    </ButtonPrimary>
  );
}
