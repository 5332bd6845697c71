import { ByteReader } from '../byteReader';
import { type Bytes, bigEndian16, joinBytes, uint16, uint32, zeros } from '../bytes';
import { der, derInteger } from '../rdp/der';
import { readFrames, writeFrame } from '../rdp/frames';
import type { ConnectionActivation } from '../rimob/decodedMessage';
import { standInCertificate } from './standInCertificate';

/** Messages of the client, by their first byte. */
enum Request {
  ProxyHello = 0x30,
  ConnectInitial = 0x7f,
  ErectDomain = 0x04,
  AttachUser = 0x28,
  JoinChannel = 0x38,
  SendData = 0x64,
}

/** What `SendData` carries. */
enum PduType {
  ClientInfo = 0,
  DemandActive = 1,
  ConfirmActive = 3,
  Data = 7,
}

enum DataType {
  Control = 0x14,
  Synchronize = 0x1f,
  FontList = 0x27,
  FontMap = 0x28,
}

enum ControlAction {
  RequestControl = 1,
  GrantedControl = 2,
  Cooperate = 4,
}

/** The first user of a connection; ids travel as the distance from it. */
const FIRST_USER = 1001;
const SERVER_CHANNEL = 1002;

/**
 * Answers a client as an RDP server does until it would send the first picture. The real connection was made long
 * before, between the cluster and the desktop; this one gives the decoding library the same channels and screen.
 */
export class ServerHalf {
  /** From now on the client takes fast-path output. */
  isConnected = false;

  constructor(private readonly activation: ConnectionActivation) {}

  answer(message: Uint8Array): Uint8Array<ArrayBuffer>[] {
    if (message[0] === Request.ProxyHello) return [writeProxyAnswer()];
    return readFrames(message).flatMap((request) => this.answerRequest(request));
  }

  private answerRequest(request: Uint8Array): Uint8Array<ArrayBuffer>[] {
    const { userChannelId } = this.activation;
    const user = bigEndian16(userChannelId - FIRST_USER);
    const type: Request | undefined = request[0];
    switch (type) {
      case Request.ConnectInitial:
        return [writeFrame(this.writeConnectResponse(countStaticChannels(request)))];
      case Request.AttachUser:
        return [writeFrame([0x2e, 0], user)];
      case Request.JoinChannel: {
        const channel = request.subarray(3, 5);
        return [writeFrame([0x3e, 0], user, channel, channel)];
      }
      case Request.SendData:
        return this.answerData(request);
      default:
        return [];
    }
  }

  private answerData(request: Uint8Array): Uint8Array<ArrayBuffer>[] {
    const reader = new ByteReader(request);
    reader.bytes(6);
    // A long length has its highest bit set and a second byte.
    if (reader.uint8() & 0x80) reader.uint8();
    reader.uint16();
    const type: PduType = reader.uint16() & 0x0f;
    switch (type) {
      case PduType.ClientInfo:
        return [this.writeData(validLicence), this.writeDemandActive()];
      case PduType.Data:
        reader.bytes(10);
        return this.answerFinalization(reader);
      default:
        return [];
    }
  }

  private answerFinalization(reader: ByteReader): Uint8Array<ArrayBuffer>[] {
    const { userChannelId } = this.activation;
    const type: DataType = reader.uint8();
    reader.bytes(3);
    switch (type) {
      case DataType.Synchronize:
        return [this.writeShareData(type, uint16(1), uint16(userChannelId))];
      case DataType.Control:
        if (reader.uint16() === ControlAction.Cooperate) {
          return [this.writeShareData(type, uint16(ControlAction.Cooperate), uint16(0), uint32(0))];
        }
        return [
          this.writeShareData(
            type,
            uint16(ControlAction.GrantedControl),
            uint16(userChannelId),
            uint32(SERVER_CHANNEL),
          ),
        ];
      case DataType.FontList:
        this.isConnected = true;
        return [this.writeShareData(DataType.FontMap, [0, 0, 3, 4].flatMap(uint16))];
      default:
        return [];
    }
  }

  private writeConnectResponse(channelCount: number): Uint8Array {
    const { ioChannelId, userChannelId } = this.activation;
    const firstFree = Math.max(ioChannelId, userChannelId) + 1;
    const channels = Array.from({ length: channelCount }, (_, index) => uint16(firstFree + index));
    const padding = zeros((channelCount % 2) * 2);
    const blocks = joinBytes(
      writeBlock(0x0c01, uint32(0x00080004), uint32(1), uint32(0)),
      writeBlock(0x0c03, uint16(ioChannelId), uint16(channelCount), channels.flat(), padding),
      writeBlock(0x0c02, uint32(0), uint32(0)),
    );
    const conference = joinBytes(
      [0x00, 0x05, 0x00, 0x14, 0x7c, 0x00, 0x01, 0x2a, 0x14, 0x76, 0x0a, 0x01, 0x01, 0x00, 0x01, 0xc0, 0x00],
      toAscii('McDn'),
      bigEndian16(0x8000 | blocks.length),
      blocks,
    );
    const domain = der(0x30, ...[34, 3, 0, 1, 0, 1, 65528, 2].map(derInteger));
    return der([0x7f, 0x66], der(0x0a, [0]), derInteger(0), domain, der(0x04, conference));
  }

  private writeDemandActive(): Uint8Array<ArrayBuffer> {
    const sets = this.writeCapabilitySets();
    const capabilities = joinBytes(uint16(sets.length), uint16(0), ...sets);
    const source = toAscii('RDP\0');
    return this.writeShareControl(
      PduType.DemandActive,
      uint32(this.activation.shareId),
      uint16(source.length),
      uint16(capabilities.length),
      source,
      capabilities,
      uint32(0),
    );
  }

  /** The least that the library is content with. */
  private writeCapabilitySets(): Uint8Array[] {
    const { screenWidth, screenHeight } = this.activation;
    const size = [screenWidth, screenHeight];
    return [
      // General, with fast-path output.
      writeBlock(1, [1, 3, 0x200, 0, 0, 0x405, 0, 0, 0, 0].flatMap(uint16)),
      // Bitmaps of 32 bits.
      writeBlock(2, [32, 1, 1, 1, ...size, 0, 1, 1, 0, 1, 0].flatMap(uint16)),
      // No drawing orders.
      writeBlock(3, zeros(20), [1, 20, 0, 1, 0, 0x2a].flatMap(uint16), zeros(52)),
      // Pointers.
      writeBlock(8, [1, 25, 25].flatMap(uint16)),
      // Input by scan codes.
      writeBlock(13, uint16(1), zeros(82)),
      // Virtual channels, in pieces of this size.
      writeBlock(20, uint32(0), uint32(1600)),
      // The share's own set, and fonts.
      writeBlock(9, zeros(4)),
      writeBlock(14, uint16(1), uint16(0)),
      // Updates in several pieces, of this size together.
      writeBlock(26, uint32(0x10000)),
      // Surface commands for bits and frame markers.
      writeBlock(28, uint32(0x52), uint32(0)),
    ];
  }

  private writeShareData(type: DataType, ...parts: Bytes[]): Uint8Array<ArrayBuffer> {
    const data = joinBytes(...parts);
    return this.writeShareControl(
      PduType.Data,
      uint32(this.activation.shareId),
      [0, 1],
      uint16(data.length + 4),
      [type, 0, 0, 0],
      data,
    );
  }

  private writeShareControl(type: PduType, ...parts: Bytes[]): Uint8Array<ArrayBuffer> {
    const content = joinBytes(...parts);
    const header = [content.length + 6, type | 0x10, this.activation.userChannelId];
    return this.writeData(header.flatMap(uint16), content);
  }

  private writeData(...parts: Bytes[]): Uint8Array<ArrayBuffer> {
    const { userChannelId, ioChannelId } = this.activation;
    const data = joinBytes(...parts);
    return writeFrame(
      [0x68],
      bigEndian16(userChannelId - FIRST_USER),
      bigEndian16(ioChannelId),
      [0x70],
      bigEndian16(0x8000 | data.length),
      data,
    );
  }
}

/** Says that the client needs no licence. */
const validLicence = [
  ...uint32(0x80),
  ...[0xff, 0x03],
  ...uint16(16),
  ...uint32(7),
  ...uint32(2),
  ...uint16(4),
  ...uint16(0),
];

/** The library expects a proxy in front of the server; it tells of the server's first answer and its certificate. */
function writeProxyAnswer(): Uint8Array<ArrayBuffer> {
  const firstAnswer = [3, 0, 0, 0x13, 0x0e, 0xd0, 0, 0, 0x12, 0x34, 0, 2, 0x1f, 8, 0, 1, 0, 0, 0];
  return der(
    0x30,
    der(0xa0, derInteger(3390)),
    der(0xa6, der(0x04, firstAnswer)),
    der(0xa7, der(0x30, der(0x04, standInCertificate))),
    der(0xa9, der(0x0c, toAscii('desktop'))),
  );
}

/** The client names its static channels in one of the blocks behind this word. */
function countStaticChannels(connectInitial: Uint8Array): number {
  const key = toAscii('Duca');
  const start = connectInitial.findIndex((_, index) =>
    key.every((byte, at) => connectInitial[index + at] === byte),
  );
  const reader = new ByteReader(connectInitial.subarray(start + key.length));
  if (reader.uint8() & 0x80) reader.uint8();
  while (!reader.isAtEnd) {
    const type = reader.uint16();
    const block = reader.bytes(reader.uint16() - 4);
    if (type === 0xc003) return new ByteReader(block).uint32();
  }
  return 0;
}

function writeBlock(type: number, ...parts: Bytes[]): Uint8Array {
  const content = joinBytes(...parts);
  return joinBytes(uint16(type), uint16(content.length + 4), content);
}

function toAscii(text: string): Uint8Array {
  return new TextEncoder().encode(text);
}
