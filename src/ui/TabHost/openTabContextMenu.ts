import type { MainProcessClient } from '#src/bridge/page/mainProcessClient';
import { canDocChangeShell, type WorkspaceDocument } from '../services/documents/document';
import type { DocumentsService } from '../services/documents/documentsService';

/** Shows the system's menu for a tab and does what the user chooses. */
export function openTabContextMenu(
  mainProcessClient: MainProcessClient,
  documentsService: DocumentsService,
  document: WorkspaceDocument,
): Promise<void> {
  const { uri, kind } = document;
  const documentWithShell = canDocChangeShell(document) ? document : undefined;
  return mainProcessClient.openTabContextMenu({
    capabilities: {
      canDuplicatePty: kind === 'doc.terminal_shell' || kind === 'doc.terminal_zeq_node',
      shellSelector: documentWithShell && { activeShellId: documentWithShell.shellId ?? '' },
    },
    onClose: () => documentsService.close(uri),
    onCloseOthers: () => documentsService.closeOthers(uri),
    onCloseToRight: () => documentsService.closeToRight(uri),
    onDuplicatePty: () => documentsService.duplicatePtyAndActivate(uri),
    onReopenPtyInShell: (shell) =>
      documentWithShell && documentsService.reopenPtyInShell(documentWithShell, shell),
  });
}
