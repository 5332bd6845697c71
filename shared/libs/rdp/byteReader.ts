/** Reads numbers as RDP writes them, and fails where the bytes end too early. */
export class ByteReader {
  private readonly view: DataView;
  private offset = 0;

  constructor(private readonly source: Uint8Array) {
    this.view = new DataView(source.buffer, source.byteOffset, source.byteLength);
  }

  get isAtEnd(): boolean {
    return this.offset >= this.source.length;
  }

  uint8(): number {
    return this.view.getUint8(this.advance(1));
  }

  uint16(): number {
    return this.view.getUint16(this.advance(2), true);
  }

  uint32(): number {
    return this.view.getUint32(this.advance(4), true);
  }

  bigEndian16(): number {
    return this.view.getUint16(this.advance(2));
  }

  /** A part of the source, not a copy. */
  bytes(length: number): Uint8Array {
    const start = this.advance(length);
    return this.source.subarray(start, start + length);
  }

  rest(): Uint8Array {
    return this.bytes(this.source.length - this.offset);
  }

  private advance(length: number): number {
    const start = this.offset;
    if (start + length > this.source.length) throw new Error('A message of the desktop is cut short.');
    this.offset += length;
    return start;
  }
}
