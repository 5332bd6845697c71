import type { RootClusterUri } from '#common/uri/routing';
import type { AppContext } from './appContext';

/**
 * Disposes of everything that belongs to a cluster, after which the main process logs out of it. A user who was there
 * finds another workspace. The question about its earlier tabs comes last: the log-out doesn't wait for an answer that
 * may never come, and its dialog may still have to tell of a failure.
 */
export async function cleanUpBeforeLogout(
  { workspacesService, connectionTracker, nodeshareAgents, clustersService }: AppContext,
  clusterUri: RootClusterUri,
  { removeWorkspace }: { removeWorkspace: boolean },
): Promise<void> {
  const isActive = workspacesService.getRootClusterUri() === clusterUri;
  const next = workspacesService.getConnectedWorkspacesClustersUri().find((uri) => uri !== clusterUri);
  // A login that is being filled in, to go to yet another workspace, stays.
  if (isActive) workspacesService.activate(next);

  // It goes with its workspace, and has to clean up nevertheless.
  const agent = nodeshareAgents.get(clusterUri);
  connectionTracker.removeItemsBelongingToRootCluster(clusterUri);
  if (removeWorkspace) workspacesService.removeWorkspace(clusterUri);
  else workspacesService.clearWorkspace(clusterUri);
  await agent.killAgentAndRemoveData();
  await clustersService.removeClusterGateways(clusterUri);

  if (isActive && next) void workspacesService.offerPreviousDocumentsLater(next);
}
