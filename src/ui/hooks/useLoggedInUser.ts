import type { LoggedInUser } from '#gen/varnek/lib/orvane/v1/cluster';
import { getActiveRootClusterUri } from '../services/workspaces/activeWorkspace';
import { useClusterField } from './useCluster';
import { useStoreSelector } from './useStoreSelector';
import { useWorkspaceContext } from './useWorkspaceContext';

/** The user of the active workspace's cluster, for views outside of documents. */
export function useLoggedInUser(): LoggedInUser | undefined {
  return useClusterField(useStoreSelector('workspacesService', getActiveRootClusterUri), 'loggedInUser');
}

/** The user of the cluster to which the document belongs, whichever workspace is active. */
export function useWorkspaceLoggedInUser(): LoggedInUser | undefined {
  return useClusterField(useWorkspaceContext().rootClusterUri, 'loggedInUser');
}
