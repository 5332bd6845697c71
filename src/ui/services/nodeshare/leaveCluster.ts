import { Logger } from '#common/logger';
import { isRpcError } from '#common/rpcError';
import type { RootClusterUri } from '#common/uri/routing';
import type { AppContext } from '../appContext';
import { retryWithRelogin } from '../login/retryWithRelogin';

const logger = new Logger('nodeshareContext');

/** Takes this computer, whose agent has ended, out of the cluster's servers, and drops the connections to it. */
export async function leaveCluster(context: AppContext, rootClusterUri: RootClusterUri): Promise<void> {
  const { nodeshareService, notificationsService, resourceRefreshes } = context;
  const title = 'The agent has been removed.';
  try {
    await retryWithRelogin(context, rootClusterUri, () =>
      nodeshareService.removeNodeshareNode(rootClusterUri),
    );
    resourceRefreshes.request(rootClusterUri);
    notificationsService.notifyInfo(title);
  } catch (error) {
    // The cluster forgets a server by itself when nothing is heard of it.
    logger.warn('Could not remove the Nodeshare node in the cluster', error);
    notificationsService.notifyInfo({
      title,
      description:
        'The corresponding server may still be visible in the cluster for a few more minutes until it gets purged from the cache.',
    });
  }
  await dropConnections(context, rootClusterUri);
}

/** The daemon reads the server's name from the agent's files, so these still have to be there. */
async function dropConnections(
  { nodeshareService, connectionTracker }: AppContext,
  rootClusterUri: RootClusterUri,
): Promise<void> {
  try {
    const serverUri = await nodeshareService.getServerUri(rootClusterUri);
    await connectionTracker.disconnectAndRemoveItemsBelongingToResource(serverUri);
  } catch (error) {
    if (!isRpcError(error, 'NOT_FOUND')) throw error;
  }
}
