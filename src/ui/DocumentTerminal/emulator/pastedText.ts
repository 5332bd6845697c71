/** All control characters except tabs and line breaks. */
const controlCharacters = /[^\P{Cc}\t\n\r]/gu;

/**
 * Makes text safe to paste. Bracketed paste marks the beginning and the end of pasted text, so that programs don't run
 * its lines. Control characters in the text, such as an escape or Ctrl+C, could end it too early.
 */
export function withoutControlCharacters(text: string): string {
  return text.replace(controlCharacters, '');
}
