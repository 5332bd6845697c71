/** Checks whether a file has the SHA-512 that its server publishes. */
export function matchesChecksum(hexDigits: string, published: string): boolean {
  return toHexDigits(published) === hexDigits;
}

/** Servers publish a SHA-512 in hexadecimal digits or in Base64. */
export function toHexDigits(published: string): string {
  const isHex = /^[0-9a-f]{128}$/i.test(published);
  return Buffer.from(published, isHex ? 'hex' : 'base64').toString('hex');
}
