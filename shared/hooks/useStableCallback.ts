import { useCallback, useInsertionEffect, useRef } from 'react';

/**
 * Wraps an action in a function that never changes and runs the newest version: for what is drawn again only when one
 * of its inputs is another. Not to be called while drawing.
 */
export function useStableCallback<Args extends unknown[], Result>(
  action: (...args: Args) => Result,
): (...args: Args) => Result {
  const newest = useRef(action);
  useInsertionEffect(() => {
    newest.current = action;
  });
  return useCallback((...args) => newest.current(...args), []);
}
