import { type ClusterUri, routing } from '#common/uri/routing';
import { Link } from '#design/Link';
import type { EmptyStateOverride } from '#shared/components/UnifiedResources';
import { useAppContext } from '../hooks/useAppContext';
import { useWorkspaceLoggedInUser } from '../hooks/useLoggedInUser';

/** Tells those who may add resources how an empty cluster gets its first. */
export function useNoResourcesContent(clusterUri: ClusterUri): EmptyStateOverride | undefined {
  const { clustersService } = useAppContext();
  const canAddTokens = useWorkspaceLoggedInUser()?.acl?.tokens?.create;
  const cluster = clustersService.findCluster(clusterUri);
  if (!cluster || !canAddTokens || routing.isLeafCluster(clusterUri)) return undefined;
  return {
    title: 'Add your first resource to Varnek',
    description: (
      <>
        Connect SSH servers, Kubernetes clusters, Databases and more from{' '}
        <Link href={`https://${cluster.proxyHost}/web/discover`} target="_blank">
          the{'\u00a0'}Varnek Web UI
        </Link>
        .
      </>
    ),
  };
}
