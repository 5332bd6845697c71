import { ByteReader } from './byteReader';
import { type Bytes, joinBytes, uint16, uint32 } from './bytes';

/** The kinds of messages on the connection's own channel. */
export enum PduType {
  DemandActive = 1,
  ConfirmActive = 3,
  DeactivateAll = 6,
  Data = 7,
}

/** The kinds of `PduType.Data`. */
export enum DataType {
  Update = 0x02,
  Control = 0x14,
  Synchronize = 0x1f,
  FontList = 0x27,
  FontMap = 0x28,
  FrameAcknowledge = 0x38,
}

export enum ControlAction {
  RequestControl = 1,
  GrantedControl = 2,
  Cooperate = 4,
}

export function writeSharePdu(type: PduType, source: number, ...parts: Bytes[]): Uint8Array<ArrayBuffer> {
  const content = joinBytes(...parts);
  return joinBytes([content.length + 6, type | 0x10, source].flatMap(uint16), content);
}

export function writeShareData(
  { type, source, shareId }: { type: DataType; source: number; shareId: number },
  ...parts: Bytes[]
): Uint8Array<ArrayBuffer> {
  const data = joinBytes(...parts);
  const header = [uint32(shareId), [0, 1], uint16(data.length + 4), [type, 0, 0, 0]];
  return writeSharePdu(PduType.Data, source, ...header, data);
}

type SharePdu =
  | { type: PduType.Data; dataType: DataType; content: ByteReader }
  | { type: Exclude<PduType, PduType.Data>; content: ByteReader };

export function readSharePdu(data: Uint8Array): SharePdu {
  const content = new ByteReader(data);
  content.uint16();
  const type: PduType = content.uint16() & 0x0f;
  content.uint16();
  if (type !== PduType.Data) return { type, content };
  content.bytes(8);
  const dataType: DataType = content.uint8();
  content.bytes(3);
  return { type, dataType, content };
}
