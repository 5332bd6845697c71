import { getErrorMessage } from '#common/error';
import type { LogSink } from '#common/logger';
import type { SharedDirectoryRequest } from '../codec/decodedMessage';
import type { DesktopCodec, FileSystemObject, Frame, SharedDirectoryResponse } from '../codec/desktopCodec';
import { FileType, SharedDirectoryErrCode } from '../codec/protocolValues';
import { type DirectoryEntryInfo, PathDoesNotExistError } from './sharedDirectoryAccess';
import type { SharedDirectoryManager } from './sharedDirectoryManager';

type RequestContext = {
  directoryManager: SharedDirectoryManager;
  logger: LogSink;
  send(encode: (codec: DesktopCodec) => Frame): void;
  /** Warns the user of what the desktop can't do. */
  warn(text: string): void;
  /** Warns the user of what went wrong on this computer. */
  warnOfClient(text: string): void;
};

/**
 * Carries out a desktop's request to a shared directory, and sends the response. The response reports some failures;
 * any other error is thrown, and ends the session.
 */
export async function answerDirectoryRequest(
  request: SharedDirectoryRequest,
  { directoryManager, logger, send, warn, warnOfClient }: RequestContext,
): Promise<void> {
  const { completionId, directoryId } = request.data;
  const respond = (errCode: SharedDirectoryErrCode): SharedDirectoryResponse => ({
    completionId,
    directoryId,
    errCode,
  });
  const done = respond(SharedDirectoryErrCode.Nil);
  const failed = respond(SharedDirectoryErrCode.Failed);

  if (request.kind === 'sharedDirectoryMoveRequest') {
    send((codec) => codec.encodeSharedDirectoryMoveResponse(failed));
    warnOfClient('Moving files and directories within a shared         directory is not supported.');
    return;
  }
  if (request.kind === 'sharedDirectoryTruncateRequest' && request.data.endOfFile > Number.MAX_SAFE_INTEGER) {
    warn('File truncate operation exceeds maximum allowed size.');
    send((codec) => codec.encodeSharedDirectoryTruncateResponse(failed));
    return;
  }
  const directory = directoryManager.getSharedDirectory(directoryId);
  if (!directory) return;

  switch (request.kind) {
    case 'sharedDirectoryInfoRequest': {
      const { path } = request.data;
      try {
        const fso = toFso(await directory.stat(path));
        send((codec) => codec.encodeSharedDirectoryInfoResponse({ ...done, fso }));
      } catch (error) {
        if (!(error instanceof PathDoesNotExistError)) throw error;
        const missing = respond(SharedDirectoryErrCode.DoesNotExist);
        send((codec) => codec.encodeSharedDirectoryInfoResponse({ ...missing, fso: makePlaceholder(path) }));
      }
      break;
    }
    case 'sharedDirectoryCreateRequest': {
      const { path, fileType } = request.data;
      try {
        await directory.create(path, fileType);
        const fso = toFso(await directory.stat(path));
        send((codec) => codec.encodeSharedDirectoryCreateResponse({ ...done, fso }));
      } catch (error) {
        send((codec) => codec.encodeSharedDirectoryCreateResponse({ ...failed, fso: makePlaceholder(path) }));
        warnOfClient(getErrorMessage(error));
      }
      break;
    }
    case 'sharedDirectoryDeleteRequest':
      try {
        await directory.delete(request.data.path);
        send((codec) => codec.encodeSharedDirectoryDeleteResponse(done));
      } catch (error) {
        send((codec) => codec.encodeSharedDirectoryDeleteResponse(failed));
        warnOfClient(getErrorMessage(error));
      }
      break;
    case 'sharedDirectoryListRequest': {
      const entries = await directory.readDir(request.data.path);
      send((codec) => codec.encodeSharedDirectoryListResponse({ ...done, fsoList: entries.map(toFso) }));
      break;
    }
    case 'sharedDirectoryReadRequest': {
      const { path, offset, length } = request.data;
      const readData = await directory.read(path, offset, length);
      send((codec) =>
        codec.encodeSharedDirectoryReadResponse({ ...done, readDataLength: readData.length, readData }),
      );
      break;
    }
    case 'sharedDirectoryWriteRequest': {
      const { path, offset, writeData } = request.data;
      const bytesWritten = await directory.serialized().write(path, offset, writeData);
      send((codec) => codec.encodeSharedDirectoryWriteResponse({ ...done, bytesWritten }));
      break;
    }
    case 'sharedDirectoryTruncateRequest': {
      const { path, endOfFile } = request.data;
      await directory.serialized().truncate(path, Number(endOfFile));
      logger.info(`truncate done! completionId: ${completionId}`);
      send((codec) => codec.encodeSharedDirectoryTruncateResponse(done));
      break;
    }
  }
}

/** Describes an entry that isn't there. */
function makePlaceholder(path: string): FileSystemObject {
  return { lastModified: 0n, fileType: FileType.File, size: 0n, isEmpty: true, path };
}

function toFso({ path, kind, size, lastModified, isEmpty }: DirectoryEntryInfo): FileSystemObject {
  return {
    lastModified: BigInt(lastModified),
    fileType: kind === 'file' ? FileType.File : FileType.Directory,
    size: BigInt(size),
    isEmpty,
    path,
  };
}
