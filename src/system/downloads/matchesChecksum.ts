/** Tells whether a file has the SHA-512 that its server publishes, which may be in Base64. */
export function matchesChecksum(hexDigits: string, published: string): boolean {
  return (
    published.toLowerCase() === hexDigits || published === Buffer.from(hexDigits, 'hex').toString('base64')
  );
}
