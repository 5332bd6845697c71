import { useEffect, useMemo } from 'react';
import { debounce } from '#shared/libs/debounce';
import { useStableCallback } from './useStableCallback';

/** Runs the newest version of an action once its calls have paused, unless the view is gone by then. */
export function useDebounce<Args extends unknown[]>(callback: (...args: Args) => void, delay: number) {
  const newest = useStableCallback(callback);
  const debounced = useMemo(() => debounce(newest, delay), [newest, delay]);
  useEffect(() => debounced.cancel, [debounced]);
  return debounced;
}
