import { useEffect, useState } from 'react';
import { useAppContext } from './useAppContext';

/** Whether the application runs without a window that anybody sees. */
export function useIsInBackgroundMode(): boolean {
  const { mainProcessClient } = useAppContext();
  const [isInBackgroundMode, setIsInBackgroundMode] = useState(false);
  useEffect(
    () =>
      mainProcessClient.subscribeToIsInBackgroundMode((update) =>
        setIsInBackgroundMode(update.isInBackgroundMode),
      ).cleanup,
    [mainProcessClient],
  );
  return isInBackgroundMode;
}
