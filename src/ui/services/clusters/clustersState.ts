import type { ClusterMap } from '#common/clusterEvents';
import type { GatewayUri } from '#common/uri/routing';
import type { WithUri } from '#common/uri/withUri';
import type { Gateway } from '#gen/varnek/lib/orvane/v1/gateway';

/** The clusters and the local proxies, as the interface knows them. */
export type ClustersServiceState = {
  clusters: ClusterMap;
  /** The daemon's local proxies by their URI, in the order in which they were created. */
  gateways: ReadonlyMap<string, LocalGateway>;
};

export type LocalGateway = WithUri<GatewayUri, Gateway>;

/** Selects all clusters, for views that need more than one. */
export function getClusters({ clusters }: ClustersServiceState): ClusterMap {
  return clusters;
}
