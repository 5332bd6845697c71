import { ByteReader } from '#common/rdp/byteReader';
import { asBase64Url } from '../../../base64';
import type { DecodedMessage, PngFrame, RequestIds } from '../decodedMessage';
import { type FileType, Severity, SharedDirectoryErrCode } from '../protocolValues';
import { MessageType } from './messageType';

const textDecoder = new TextDecoder();

/** Reads one message of the desktop service. Its fields come in the order in which they are read here. */
export function decodeRimoMessage(message: Uint8Array): DecodedMessage {
  const reader = new ByteReader(message, 'bigEndian');
  const type = decodeMessageType(reader);
  switch (type) {
    case MessageType.CLIENT_SCREEN_SPEC:
      return {
        kind: 'clientScreenSpec',
        data: { width: reader.uint32(), height: reader.uint32(), scale: 0 },
      };
    case MessageType.PNG_FRAME:
      return { kind: 'pngFrame', data: readPngFrame(reader) };
    case MessageType.PNG2_FRAME:
      reader.uint32();
      return { kind: 'pngFrame', data: readPngFrame(reader) };
    case MessageType.MOUSE_MOVE:
      return { kind: 'mouseMove', data: { x: reader.uint32(), y: reader.uint32() } };
    case MessageType.MOUSE_BUTTON:
      return { kind: 'mouseButton', data: { button: readMouseButton(reader), state: reader.uint8() } };
    case MessageType.CLIPBOARD_DATA:
      return { kind: 'clipboardData', data: { data: readText(reader) } };
    case MessageType.ERROR:
      throw new Error(readText(reader));
    case MessageType.MFA_JSON:
      return { kind: 'mfaChallenge', data: { mfaType: readMfaType(reader), jsonString: readText(reader) } };
    case MessageType.SHARED_DIRECTORY_ACKNOWLEDGE:
      return {
        kind: 'sharedDirectoryAcknowledge',
        data: { errCode: readErrorCode(reader), directoryId: reader.uint32() },
      };
    case MessageType.SHARED_DIRECTORY_INFO_REQUEST:
      return { kind: 'sharedDirectoryInfoRequest', data: { ...readIds(reader), path: readText(reader) } };
    case MessageType.SHARED_DIRECTORY_CREATE_REQUEST: {
      const ids = readIds(reader);
      const fileType: FileType = reader.uint32();
      return { kind: 'sharedDirectoryCreateRequest', data: { ...ids, fileType, path: readText(reader) } };
    }
    case MessageType.SHARED_DIRECTORY_DELETE_REQUEST:
      return { kind: 'sharedDirectoryDeleteRequest', data: { ...readIds(reader), path: readText(reader) } };
    case MessageType.SHARED_DIRECTORY_LIST_REQUEST:
      return { kind: 'sharedDirectoryListRequest', data: { ...readIds(reader), path: readText(reader) } };
    case MessageType.SHARED_DIRECTORY_READ_REQUEST:
      return {
        kind: 'sharedDirectoryReadRequest',
        data: {
          ...readIds(reader),
          path: readText(reader),
          offset: reader.uint64(),
          length: reader.uint32(),
        },
      };
    case MessageType.SHARED_DIRECTORY_WRITE_REQUEST:
      return {
        kind: 'sharedDirectoryWriteRequest',
        data: {
          ...readIds(reader),
          offset: reader.uint64(),
          path: readText(reader),
          writeData: readBlock(reader),
        },
      };
    case MessageType.SHARED_DIRECTORY_MOVE_REQUEST:
      return {
        kind: 'sharedDirectoryMoveRequest',
        data: { ...readIds(reader), originalPath: readText(reader), newPath: readText(reader) },
      };
    case MessageType.SHARED_DIRECTORY_TRUNCATE_REQUEST:
      return {
        kind: 'sharedDirectoryTruncateRequest',
        data: { ...readIds(reader), path: readText(reader), endOfFile: BigInt(reader.uint32()) },
      };
    case MessageType.ALERT:
      return { kind: 'rimoAlert', data: { message: readText(reader), severity: readSeverity(reader) } };
    case MessageType.RDP_FASTPATH_PDU:
      return { kind: 'rdpFastPathPdu', data: readBlock(reader) };
    case MessageType.RDP_CONNECTION_ACTIVATED:
      return {
        kind: 'rdpConnectionActivated',
        data: {
          ioChannelId: reader.uint16(),
          userChannelId: reader.uint16(),
          screenWidth: reader.uint16(),
          screenHeight: reader.uint16(),
          shareId: 0,
        },
      };
    case MessageType.LATENCY_STATS:
      return { kind: 'latencyStats', data: { client: reader.uint32(), server: reader.uint32() } };
    case MessageType.RIMOB_UPGRADE:
      return { kind: 'rimobUpgrade' };
    default:
      throw new Error(`received unsupported message type", ${type}`);
  }
}

function decodeMessageType(reader: ByteReader): MessageType {
  const type: MessageType = reader.uint8();
  if (!(type in MessageType) || type === MessageType.__LAST) throw new Error(`invalid message type: ${type}`);
  return type;
}

function readIds(reader: ByteReader): RequestIds {
  return { completionId: reader.uint32(), directoryId: reader.uint32() };
}

function readBlock(reader: ByteReader): Uint8Array {
  return reader.bytes(reader.uint32());
}

function readText(reader: ByteReader): string {
  return textDecoder.decode(readBlock(reader));
}

/** The image has no length field: it extends to the end of the message. */
function readPngFrame(reader: ByteReader): PngFrame {
  return {
    left: reader.uint32(),
    top: reader.uint32(),
    right: reader.uint32(),
    bottom: reader.uint32(),
    data: asBase64Url(reader.rest()),
  };
}

function readMouseButton(reader: ByteReader): number {
  const button = reader.uint8();
  if (button > 2) throw new Error(`MouseButton message contains invalid button value: ${button}`);
  return button;
}

function readMfaType(reader: ByteReader): 'n' | 'u' {
  const type = String.fromCharCode(reader.uint8());
  if (type === 'n' || type === 'u') return type;
  throw new Error(`invalid mfa type ${type}, should be "n" or "u"`);
}

function readErrorCode(reader: ByteReader): SharedDirectoryErrCode {
  const code: SharedDirectoryErrCode = reader.uint32();
  if (code in SharedDirectoryErrCode) return code;
  throw new Error(`attempted to convert invalid error code ${code}`);
}

function readSeverity(reader: ByteReader): Severity {
  const severity: Severity = reader.uint8();
  if (severity in Severity) return severity;
  throw new Error(`received invalid severity level: ${severity}`);
}
