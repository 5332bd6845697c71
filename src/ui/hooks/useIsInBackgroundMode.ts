import { useEffect, useState } from 'react';
import { useAppContext } from './useAppContext';

/** Whether the application runs on while its window is hidden; each view learns it from when it is mounted. */
export function useIsInBackgroundMode(): boolean {
  const { mainProcessClient } = useAppContext();
  const [isInBackgroundMode, setIsInBackgroundMode] = useState(false);
  useEffect(
    () =>
      mainProcessClient.subscribeToIsInBackgroundMode((message) =>
        setIsInBackgroundMode(message.isInBackgroundMode),
      ).cleanup,
    [mainProcessClient],
  );
  return isInBackgroundMode;
}
