/** Bytes as megabytes with two decimals. */
export function formatMB(bytes: number): string {
  return `${(bytes / 1024 ** 2).toFixed(2)} MB`;
}
