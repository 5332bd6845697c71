import type { AutoUpdatesStatus } from '#common/appUpdate';
import { routing } from '#common/uri/routing';
import type { UnreachableCluster } from '#gen/varnek/lib/orvane/auto_update/v1/auto_update_service';
import { listClusters } from './listClusters';

/** What keeps the application from updating itself until the user does something about it. */
export function findAutoUpdatesIssuesRequiringAttention(status: AutoUpdatesStatus): string | undefined {
  if (status.enabled) return undefined;
  const { managingClusterUri, unreachableClusters } = status.options;
  switch (status.reason) {
    case 'no-compatible-version':
      return 'Your clusters require incompatible client versions. Choose one to enable app updates.';
    case 'managing-cluster-unable-to-manage': {
      const name = routing.parseClusterName(managingClusterUri);
      return `The cluster ${name} was chosen to manage updates but is not able to provide them.`;
    }
    case 'no-cluster-with-auto-update':
      return unreachableClusters.length > 0 ? makeUnreachableClusterText(unreachableClusters) : undefined;
    default:
      return undefined;
  }
}

export function makeUnreachableClusterText(
  clusters: readonly Pick<UnreachableCluster, 'clusterUri'>[],
): string {
  const names = clusters.map(({ clusterUri }) => routing.parseClusterName(clusterUri));
  return `Unable to retrieve accepted client versions from the ${listClusters(names)}.`;
}
