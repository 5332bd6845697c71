import { useCallback, useSyncExternalStore } from 'react';
import type { Store } from '#shared/libs/stores/store';

/** Renders the component again with every new state of a store, and returns the store. */
export function useStore<SomeStore extends Store<unknown>>(store: SomeStore): SomeStore {
  const subscribe = useCallback(
    (redraw: () => void) => {
      store.subscribe(redraw);
      return () => store.unsubscribe(redraw);
    },
    [store],
  );
  useSyncExternalStore(subscribe, () => store.state);
  return store;
}
