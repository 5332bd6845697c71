import { ByteReader } from '../byteReader';
import { type Bytes, joinBytes, uint16 } from '../bytes';

/** Settings of a connection come in blocks: a type, the whole length, and the content. */
export function writeBlock(type: number, ...parts: Bytes[]): Uint8Array<ArrayBuffer> {
  const content = joinBytes(...parts);
  return joinBytes(uint16(type), uint16(content.length + 4), content);
}

/** Gives the content of each block by its type. */
export function readBlocks(reader: ByteReader): Map<number, ByteReader> {
  const blocks = new Map<number, ByteReader>();
  while (!reader.isAtEnd) {
    const type = reader.uint16();
    blocks.set(type, new ByteReader(reader.bytes(reader.uint16() - 4)));
  }
  return blocks;
}
