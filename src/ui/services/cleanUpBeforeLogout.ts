import type { RootClusterUri } from '#common/uri/routing';
import type { AppContext } from './appContext';

/**
 * Leads the user away from a cluster and closes its tabs, before the main process logs out of it. All else ends with the
 * login itself. The question about the next workspace's earlier tabs waits for the dialog of the log-out, which may
 * still have to tell of a failure.
 */
export function cleanUpBeforeLogout(
  { workspacesService, connectionTracker }: AppContext,
  clusterUri: RootClusterUri,
  { removeWorkspace }: { removeWorkspace: boolean },
): void {
  const isActive = workspacesService.getRootClusterUri() === clusterUri;
  const next = workspacesService.getConnectedWorkspacesClustersUri().find((uri) => uri !== clusterUri);
  // A login that is being filled in, to go to yet another workspace, stays.
  if (isActive) workspacesService.activate(next);

  if (removeWorkspace) {
    // Without its workspace nobody would look for them when the login ends.
    connectionTracker.removeItemsBelongingToRootCluster(clusterUri);
    workspacesService.removeWorkspace(clusterUri);
  } else workspacesService.closeTabs(clusterUri);

  if (isActive && next) void workspacesService.offerPreviousDocumentsLater(next);
}
