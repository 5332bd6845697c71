import { isRpcError } from '#common/rpcError';
import { BackgroundItemStatus } from '#gen/varnek/lib/orvane/dore/v1/dore_service';
import type { DoreClient } from '#src/bridge/page/bridgeGlobals';
import type { AppContext } from '../appContext';

/** macOS starts DOre's daemon only when the user allows it. True when that is yet to be done, outside of the window. */
export async function askToEnableBackgroundItem({
  dore,
  notificationsService,
}: AppContext): Promise<boolean> {
  switch (await getStatus(dore)) {
    case BackgroundItemStatus.UNSPECIFIED:
    case BackgroundItemStatus.ENABLED:
    case BackgroundItemStatus.NOT_SUPPORTED:
      return false;
    default:
      notificationsService.notifyInfo(
        'Please enable the background item for zeq.app in System Settings > General > Login Items to start DOre.',
      );
      return true;
  }
}

async function getStatus(dore: DoreClient): Promise<BackgroundItemStatus> {
  try {
    return (await dore.getBackgroundItemStatus({})).response.status;
  } catch (error) {
    if (isRpcError(error, 'UNIMPLEMENTED')) return BackgroundItemStatus.NOT_SUPPORTED;
    throw error;
  }
}
