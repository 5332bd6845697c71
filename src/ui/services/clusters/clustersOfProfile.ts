import type { ClusterMap } from '#common/clusterEvents';
import { type RootClusterUri, routing } from '#common/uri/routing';
import type { Cluster } from '#gen/varnek/lib/orvane/v1/cluster';

/** The root cluster, followed by its leaves; nothing for a root cluster that isn't known. */
export function getClustersOfProfile(clusters: ClusterMap, rootClusterUri: RootClusterUri): Cluster[] {
  const root = clusters.get(rootClusterUri);
  if (!root) return [];
  const leaves = [...clusters.values()].filter(
    ({ leaf, uri }) => leaf && routing.belongsToProfile(rootClusterUri, uri),
  );
  return [root, ...leaves];
}
