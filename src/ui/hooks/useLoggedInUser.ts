import { useCallback } from 'react';
import type { RootClusterUri } from '#common/uri/routing';
import type { LoggedInUser } from '#gen/varnek/lib/orvane/v1/cluster';
import type { ClustersServiceState } from '../services/clusters/gatewaysStore';
import { getActiveRootClusterUri } from '../services/workspaces/activeWorkspace';
import { useStoreSelector } from './useStoreSelector';
import { useWorkspaceContext } from './useWorkspaceContext';

/** The user of the active workspace's cluster, for views outside of documents. */
export function useLoggedInUser(): LoggedInUser | undefined {
  return useUserOf(useStoreSelector('workspacesService', getActiveRootClusterUri));
}

/** The user of the cluster to which the document belongs, whichever workspace is active. */
export function useWorkspaceLoggedInUser(): LoggedInUser | undefined {
  return useUserOf(useWorkspaceContext().rootClusterUri);
}

function useUserOf(clusterUri: RootClusterUri | undefined): LoggedInUser | undefined {
  const getUser = useCallback(
    ({ clusters }: ClustersServiceState) => clusters.get(clusterUri ?? '')?.loggedInUser,
    [clusterUri],
  );
  return useStoreSelector('clustersService', getUser);
}
