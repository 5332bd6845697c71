/** All but tabs and the ends of lines. */
const controlCharacters = /[^\P{Cc}\t\n\r]/gu;

/**
 * Text as it may be pasted. A program is told where pasted text begins and ends, so that no line of it runs by itself;
 * what could end that too early, such as an escape or the Ctrl+C of a terminal, never gets there.
 */
export function withoutControlCharacters(text: string): string {
  return text.replace(controlCharacters, '');
}
