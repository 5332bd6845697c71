import type { RootClusterUri } from '#common/uri/routing';
import type { AppContext } from './appContext';

/**
 * Disposes of everything that belongs to a cluster, after which the main process logs out of it. A user who was there
 * is led to another workspace first, and only afterwards asked about its earlier tabs: the log-out doesn't wait for
 * an answer that may never come.
 */
export async function cleanUpBeforeLogout(
  { workspacesService, connectionTracker, nodeshareAgents, clustersService }: AppContext,
  clusterUri: RootClusterUri,
  { removeWorkspace }: { removeWorkspace: boolean },
): Promise<void> {
  const isActive = workspacesService.getRootClusterUri() === clusterUri;
  const next = workspacesService.getConnectedWorkspacesClustersUri().find((uri) => uri !== clusterUri);
  const hasSwitched = isActive && (await workspacesService.switchToWorkspace(next));
  // A user who couldn't get there must not stay with what is about to go.
  if (workspacesService.getRootClusterUri() === clusterUri) workspacesService.activate(undefined);

  // It goes with its workspace, and has to clean up nevertheless.
  const agent = nodeshareAgents.get(clusterUri);
  connectionTracker.removeItemsBelongingToRootCluster(clusterUri);
  if (removeWorkspace) workspacesService.removeWorkspace(clusterUri);
  else workspacesService.clearWorkspace(clusterUri);
  await agent.killAgentAndRemoveData();
  await clustersService.removeClusterGateways(clusterUri);

  if (next && hasSwitched) void workspacesService.offerPreviousDocuments(next);
}
