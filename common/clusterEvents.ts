import type { Patch } from 'immer';
import type { Cluster } from '#gen/varnek/lib/orvane/v1/cluster';
import type { SerializedError } from './serializedError';
import type { RootClusterUri } from './uri/routing';

/** Every known cluster by its URI, in the order in which they were found. */
export type ClusterMap = ReadonlyMap<string, Cluster>;

/** What the page's copy of the clusters is built from: first the whole map, then the patches of each change. */
export type ClusterStoreUpdate = { kind: 'state'; value: ClusterMap } | { kind: 'patches'; value: Patch[] };

/** A change of a root cluster for which the interface has work to do before the main process goes on. */
export type ClusterLifecycleEvent = {
  op:
    | 'did-add-cluster'
    | 'did-change-proxy-host'
    | 'did-change-access'
    | 'will-logout'
    | 'will-forget-cluster';
  uri: RootClusterUri;
};

export type ProfileWatcherErrorReport = {
  /** A change could not be handled, something of a former user still runs, or the watcher has stopped for good. */
  reason: 'processing-error' | 'not-ended' | 'exited';
  error: SerializedError;
};
