import { useLayoutEffect } from 'react';
import { ignoreInputUntil, whenDrawn } from '../services/strayInput';

/** Ignores input for a moment when something appears unexpectedly, so that keys meant for something else don't answer it. */
export function useArrivalGuard(isArriving: boolean): void {
  // A layout effect, so that it runs before the browser can deliver the next key.
  useLayoutEffect(() => {
    if (isArriving) void ignoreInputUntil(whenDrawn());
  }, [isArriving]);
}
