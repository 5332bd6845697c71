import type { ClusterMap } from '#common/clusterEvents';
import type { Gateway } from '#gen/varnek/lib/orvane/v1/gateway';

/** What the clusters service knows. */
export type ClustersServiceState = {
  clusters: ClusterMap;
  /** The daemon's local proxies by their URI, in the order in which they were made. */
  gateways: ReadonlyMap<string, Gateway>;
};

/** Selects all clusters, for views that need more than one. */
export function getClusters({ clusters }: ClustersServiceState): ClusterMap {
  return clusters;
}
