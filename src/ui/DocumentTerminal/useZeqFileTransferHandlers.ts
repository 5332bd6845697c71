import { useMemo } from 'react';
import { FileTransferDirection, FileTransferRequest } from '#gen/varnek/lib/orvane/v1/file_transfer';
import type { TransferHandlers } from '#shared/components/FileTransfer';
import { useAppContext } from '../hooks/useAppContext';
import type { DocumentZeqNode } from '../services/documents/document';
import { transferFile } from '../services/terminals/transferFile';

/** Copies files between this computer and the server of an SSH session, as the user of that session. */
export function useZeqFileTransferHandlers({ serverUri, login }: DocumentZeqNode): TransferHandlers {
  const context = useAppContext();
  return useMemo(() => {
    const transfer = (
      request: { source: string; destination: string; direction: FileTransferDirection },
      abortController: AbortController,
    ) => transferFile(context, FileTransferRequest.create({ serverUri, login, ...request }), abortController);

    return {
      async getDownloader(source, abortController) {
        const { filePath } = await context.mainProcessClient.showFileSaveDialog(source);
        if (!filePath) return undefined;
        const direction = FileTransferDirection.DOWNLOAD;
        return transfer({ source, destination: filePath, direction }, abortController);
      },
      async getUploader(destination, file, abortController) {
        const source = await context.getPathForFile(file);
        return transfer({ source, destination, direction: FileTransferDirection.UPLOAD }, abortController);
      },
    };
  }, [context, serverUri, login]);
}
