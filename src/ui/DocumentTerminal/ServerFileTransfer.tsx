import { useCallback } from 'react';
import { FileTransfer, type KeepOpen } from '#shared/components/FileTransfer';
import { useWorkspaceContext } from '../hooks/useWorkspaceContext';
import type { DocumentZeqNode } from '../services/documents/document';
import { useZeqFileTransferHandlers } from './useZeqFileTransferHandlers';

type ServerFileTransferProps = { doc: DocumentZeqNode; afterClose(): void };

export function ServerFileTransfer({ doc, afterClose }: ServerFileTransferProps) {
  const { documentsService } = useWorkspaceContext();
  const keepOpen = useCallback<KeepOpen>(
    (askToClose) => documentsService.keepOpen(doc.uri, askToClose),
    [documentsService, doc.uri],
  );
  return (
    <FileTransfer
      transferHandlers={useZeqFileTransferHandlers(doc)}
      keepOpen={keepOpen}
      afterClose={afterClose}
    />
  );
}
