/** A link as it may stand in a log: its query can carry a token. */
export function withoutQuery(url: string): string {
  return url.replace(/[?#].*$/s, '');
}
