import { FileTransferDirection, type FileTransferRequest } from '#gen/varnek/lib/orvane/v1/file_transfer';
import type { ZeqdClient } from '#src/bridge/page/bridgeGlobals';
import type { UsageService } from '../usage/usageService';

export type FileTransfer = {
  /** A whole number from 0 to 100. */
  onProgress(listener: (percentage: number) => void): void;
  onComplete(listener: () => void): void;
  /** Also called when the transfer was aborted. */
  onError(listener: (error: unknown) => void): void;
};

/** Copies files between this computer and a server. */
export class FileTransferService {
  constructor(
    private readonly zeqd: ZeqdClient,
    private readonly usageService: UsageService,
  ) {}

  transferFile(request: FileTransferRequest, { signal }: AbortController): FileTransfer {
    const { responses } = this.zeqd.transferFile(request, { abort: signal });
    if (request.direction !== FileTransferDirection.UNSPECIFIED) {
      const isUpload = request.direction === FileTransferDirection.UPLOAD;
      this.usageService.captureFileTransferRun(request.serverUri, { isUpload });
    }
    return {
      onProgress: (listener) => void responses.onMessage(({ percentage }) => listener(percentage)),
      onComplete: (listener) => void responses.onComplete(listener),
      onError: (listener) => void responses.onError(listener),
    };
  }
}
