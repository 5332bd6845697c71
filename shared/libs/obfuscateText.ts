/** A bullet for each character, so that a hidden text keeps its length. */
export function obfuscateText(text: string): string {
  return Array.from(text, () => '•').join('');
}
