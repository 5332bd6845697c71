import type { AppContext } from '../appContext';
import type { DocumentGatewayKube } from '../documents/document';
import type { DocumentsService } from '../documents/documentsService';
import { setConnectionStatus } from '../documents/setConnectionStatus';
import { retryWithRelogin } from '../login/retryWithRelogin';

/** Makes the local proxy that the shell of a tab needs. The tab stays "connecting" until the shell says something. */
export async function createKubeGateway(
  context: AppContext,
  documentsService: DocumentsService,
  { uri, targetUri }: Pick<DocumentGatewayKube, 'uri' | 'targetUri'>,
): Promise<void> {
  const { clustersService } = context;
  setConnectionStatus(documentsService, uri, 'connecting');
  await clustersService.gatewaysListed;
  if (clustersService.findGatewayByConnectionParams({ targetUri })) return;
  try {
    await retryWithRelogin(context, targetUri, () => clustersService.createGateway({ targetUri }));
  } catch (error) {
    setConnectionStatus(documentsService, uri, 'error');
    throw error;
  }
}
