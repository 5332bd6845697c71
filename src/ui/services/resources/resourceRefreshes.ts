import type { RootClusterUri } from '#common/uri/routing';

type Listener = (rootClusterUri: RootClusterUri) => void;

/** Lets whoever has changed what the user can reach have the lists of that root cluster loaded again. */
export class ResourceRefreshes {
  private readonly listeners = new Set<Listener>();

  requestResourcesRefresh(rootClusterUri: RootClusterUri): void {
    for (const notify of [...this.listeners]) notify(rootClusterUri);
  }

  /** Listens until `cleanup` is called. */
  onResourcesRefreshRequest(rootClusterUri: RootClusterUri, refresh: () => void): { cleanup(): void } {
    const listener: Listener = (uri) => {
      if (uri === rootClusterUri) refresh();
    };
    this.listeners.add(listener);
    return { cleanup: () => void this.listeners.delete(listener) };
  }
}
