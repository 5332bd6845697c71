import type { DocumentUri } from '#common/uri/routing';
import type { ConnectionStatus } from './document';
import type { DocumentsService } from './documentsService';

/** Tabs that stand for no connection have no status; neither has a tab that is closed. */
export function setConnectionStatus(
  documentsService: DocumentsService,
  uri: DocumentUri,
  status: ConnectionStatus,
): void {
  const doc = documentsService.getDocument(uri);
  if (doc && 'status' in doc) documentsService.update(uri, { status });
}
