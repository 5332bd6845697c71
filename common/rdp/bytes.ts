export type Bytes = readonly number[] | Uint8Array;

export function joinBytes(...parts: Bytes[]): Uint8Array<ArrayBuffer> {
  const joined = new Uint8Array(parts.reduce((length, part) => length + part.length, 0));
  let offset = 0;
  for (const part of parts) {
    joined.set(part, offset);
    offset += part.length;
  }
  return joined;
}

export function zeros(count: number): number[] {
  return Array(count).fill(0);
}

/** Least significant byte first, as RDP writes most of its numbers. */
export function uint16(value: number): number[] {
  return [value & 0xff, (value >> 8) & 0xff];
}

export function uint32(value: number): number[] {
  return [...uint16(value), ...uint16(value >>> 16)];
}

/** Most significant byte first, as most other protocols write theirs. */
export function bigEndian16(value: number): number[] {
  return uint16(value).reverse();
}

export function bigEndian32(value: number): number[] {
  return uint32(value).reverse();
}

export function bigEndian64(value: bigint): number[] {
  return [...bigEndian32(Number(value >> 32n)), ...bigEndian32(Number(value & 0xffff_ffffn))];
}
