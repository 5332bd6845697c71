import type { RootClusterUri } from '#common/uri/routing';

type Listener = (rootClusterUri: RootClusterUri) => void;

/** Lets whoever has changed what the user can reach have the lists of that root cluster loaded again. */
export class ResourceRefreshes {
  private readonly listeners = new Set<Listener>();

  request(rootClusterUri: RootClusterUri): void {
    for (const notify of [...this.listeners]) notify(rootClusterUri);
  }

  /** Gives the function that ends the subscription. */
  onRequest(rootClusterUri: RootClusterUri, refresh: () => void): () => void {
    const listener: Listener = (uri) => {
      if (uri === rootClusterUri) refresh();
    };
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  }
}
