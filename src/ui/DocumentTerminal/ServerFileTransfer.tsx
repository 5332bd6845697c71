import { FileTransfer } from '#shared/components/FileTransfer';
import type { DocumentZeqNode } from '../services/documents/document';
import { useZeqFileTransferHandlers } from './useZeqFileTransferHandlers';

type ServerFileTransferProps = { doc: DocumentZeqNode; afterClose(): void };

export function ServerFileTransfer({ doc, afterClose }: ServerFileTransferProps) {
  return <FileTransfer transferHandlers={useZeqFileTransferHandlers(doc)} afterClose={afterClose} />;
}
