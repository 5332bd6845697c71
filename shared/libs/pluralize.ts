/** The word after a count: "1 server", "2 servers". */
export function pluralize(count: number, word: string): string {
  return count === 1 ? word : `${word}s`;
}
