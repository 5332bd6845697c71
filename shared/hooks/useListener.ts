import { useEffect, useEffectEvent } from 'react';

/** Listens to an event while the view is there. The function that subscribes returns the one that ends it. */
export function useListener<Args extends unknown[]>(
  subscribe: (listener: (...args: Args) => void) => () => void,
  listener: (...args: Args) => void,
): void {
  const handle = useEffectEvent(listener);
  useEffect(() => subscribe((...args) => handle(...args)), [subscribe]);
}
