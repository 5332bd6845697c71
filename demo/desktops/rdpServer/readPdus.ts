import type { Readable } from 'node:stream';

/** Cuts what an RDP server sends into its messages, on both of its paths. */
export async function* readPdus(connection: Readable): AsyncGenerator<Uint8Array<ArrayBuffer>, undefined> {
  let waiting = Buffer.alloc(0);
  for await (const chunk of connection) {
    waiting = Buffer.concat([waiting, chunk]);
    for (let length = getLength(waiting); length && length <= waiting.length; length = getLength(waiting)) {
      yield Uint8Array.from(waiting.subarray(0, length));
      waiting = waiting.subarray(length);
    }
  }
}

/** The fast path begins with other bytes, and has a shorter length. */
export function isFastPath(pdu: Uint8Array): boolean {
  return pdu[0] !== 3;
}

function getLength(bytes: Buffer): number | undefined {
  if (bytes.length < 4) return undefined;
  if (!isFastPath(bytes)) return bytes.readUInt16BE(2);
  const first = bytes.readUInt8(1);
  return first & 0x80 ? bytes.readUInt16BE(1) & 0x7fff : first;
}
