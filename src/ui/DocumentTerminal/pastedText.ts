/**
 * Text as it may be pasted. A program is told where pasted text begins and ends, so that no line of it runs by itself;
 * what could end that too early never gets there.
 */
export function withoutEscapes(text: string): string {
  return text.replaceAll('\x1b', '').replaceAll('\x9b', '');
}
