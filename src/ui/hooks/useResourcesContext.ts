import { createContext, createElement, type ReactNode, use, useEffect, useMemo } from 'react';
import type { RootClusterUri } from '#common/uri/routing';
import { useAppContext } from './useAppContext';

type Listener = (rootClusterUri: RootClusterUri) => void;

const Context = createContext<Set<Listener> | undefined>(undefined);

/** Lets whoever has changed what the user can reach have the lists of a root cluster loaded again. */
export function ResourcesContextProvider({ children }: { children: ReactNode }) {
  const context = useAppContext();
  const listeners = useMemo(() => new Set<Listener>(), []);
  useEffect(
    () =>
      context.addResourceRefreshListener((uri) => {
        for (const notify of [...listeners]) notify(uri);
      }),
    [context, listeners],
  );
  return createElement(Context, { value: listeners }, children);
}

export function useResourcesContext(rootClusterUri: RootClusterUri) {
  const listeners = use(Context);
  if (!listeners) throw new Error('useResourcesContext must be used within a ResourcesContextProvider');
  return useMemo(
    () => ({
      requestResourcesRefresh() {
        for (const notify of [...listeners]) notify(rootClusterUri);
      },
      /** Gives the function that ends the subscription. */
      onResourcesRefreshRequest(refresh: () => void): () => void {
        const listener: Listener = (uri) => {
          if (uri === rootClusterUri) refresh();
        };
        listeners.add(listener);
        return () => listeners.delete(listener);
      },
    }),
    [listeners, rootClusterUri],
  );
}
