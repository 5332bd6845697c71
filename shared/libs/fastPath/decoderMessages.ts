import type { ConnectionActivation } from '../rimob/decodedMessage';
import type { PointerPicture } from './pointerPicture';

/** What the page asks of the decoder's worker. Each activation of a desktop has an id. */
export type DecoderRequest =
  | { kind: 'activate'; id: number; activation: ConnectionActivation }
  | { kind: 'process'; id: number; pdu: Uint8Array<ArrayBuffer> }
  | { kind: 'close'; id: number };

export type DecoderReply =
  /** The library is loaded. */
  | { kind: 'ready' }
  /** The library didn't load, or broke down with every desktop in it. */
  | { kind: 'broken'; error: unknown }
  | DesktopReply;

/** Answers a PDU. Those of one desktop are answered in their order. */
export type DesktopReply =
  | { kind: 'processed'; id: number; outputs: DecoderOutput[] }
  | { kind: 'failed'; id: number; error: unknown };

export type DecoderOutput =
  | { kind: 'bitmap'; bitmap: DrawnBitmap }
  | { kind: 'response'; response: Uint8Array<ArrayBuffer> }
  /** A picture, or whether the pointer shows at all. */
  | { kind: 'pointer'; pointer: PointerPicture | boolean };

/** A part of the remote screen. */
export type DrawnBitmap = {
  left: number;
  top: number;
  width: number;
  height: number;
  /** RGBA. */
  pixels: Uint8ClampedArray<ArrayBuffer>;
};
