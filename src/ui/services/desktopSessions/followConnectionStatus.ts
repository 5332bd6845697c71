import type { DocumentUri } from '#common/uri/routing';
import type { RimoClient } from '#shared/libs/rimo/rimoClient';
import type { DocumentsService } from '../documents/documentsService';
import { setConnectionStatus } from '../documents/setConnectionStatus';

/** Keeps a tab's status as its connection is. Returns the function that ends that. */
export function followConnectionStatus(
  client: RimoClient,
  documentsService: DocumentsService,
  uri: DocumentUri,
): () => void {
  const subscriptions = [
    client.onTransportOpen(() => setConnectionStatus(documentsService, uri, 'connected')),
    client.onTransportClose((error) => setConnectionStatus(documentsService, uri, error ? 'error' : '')),
    client.onError(() => setConnectionStatus(documentsService, uri, 'error')),
  ];
  return () => {
    for (const unsubscribe of subscriptions) unsubscribe();
  };
}
