import { FileTransferDirection, type FileTransferRequest } from '#gen/varnek/lib/orvane/v1/file_transfer';
import type { FileTransferListeners } from '#shared/libs/fileTransferListeners';
import type { ZeqdClient } from '#src/bridge/page/bridgeGlobals';
import type { UsageService } from '../usage/usageService';

/** Copies files between this computer and a server. */
export class FileTransferService {
  constructor(
    private readonly zeqd: ZeqdClient,
    private readonly usageService: UsageService,
  ) {}

  transferFile(request: FileTransferRequest, { signal }: AbortController): FileTransferListeners {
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
