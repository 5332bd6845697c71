import { type Bytes, bigEndian16, joinBytes } from './bytes';

/** Four bytes with the frame's length, and three that announce data. */
const HEADER_BYTES = 7;

/** Puts a message into the frame in which RDP's connection carries everything but its fast path. */
export function writeFrame(...parts: Bytes[]): Uint8Array<ArrayBuffer> {
  const message = joinBytes(...parts);
  return joinBytes([3, 0], bigEndian16(HEADER_BYTES + message.length), [0x02, 0xf0, 0x80], message);
}

/** Takes the messages out of one or more whole frames. */
export function readFrames(bytes: Uint8Array): Uint8Array[] {
  const messages: Uint8Array[] = [];
  const view = new DataView(bytes.buffer, bytes.byteOffset, bytes.byteLength);
  for (let start = 0; start < bytes.length; ) {
    const length = view.getUint16(start + 2);
    if (length < HEADER_BYTES) throw new Error('The RDP connection received a frame that is too short.');
    messages.push(bytes.subarray(start + HEADER_BYTES, start + length));
    start += length;
  }
  return messages;
}
