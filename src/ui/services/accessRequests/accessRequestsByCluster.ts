import type { RootClusterUri } from '#common/uri/routing';
import type { AppContext } from '../appContext';
import { ClusterAccessRequests } from './clusterAccessRequests';

/** Keeps what is known of the access requests of each cluster, apart for each user who was logged in to it. */
export class AccessRequestsByCluster {
  private readonly stores = new Map<string, ClusterAccessRequests>();

  constructor(private readonly context: AppContext) {}

  get(rootClusterUri: RootClusterUri): ClusterAccessRequests {
    const userName = this.context.clustersService.findCluster(rootClusterUri)?.loggedInUser?.name ?? '';
    const key = `${rootClusterUri} ${userName}`;
    const store = this.stores.get(key) ?? new ClusterAccessRequests(this.context, rootClusterUri);
    this.stores.set(key, store);
    return store;
  }
}
