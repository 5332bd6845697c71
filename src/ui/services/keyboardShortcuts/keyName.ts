type KeyEvent = Pick<KeyboardEvent, 'key' | 'code'>;

/** The characters that these keys type on a US keyboard. */
const characters: Partial<Record<string, string>> = {
  Comma: ',',
  Period: '.',
  Slash: '/',
  Backslash: '\\',
  Backquote: '`',
  Minus: '-',
  Equal: '=',
  Semicolon: ';',
  Quote: "'",
  BracketLeft: '[',
  BracketRight: ']',
};

/** The name of a key in shortcuts: Latin letters are named by what they type, all other keys by their position. */
export function getKeyName({ key, code }: KeyEvent): string {
  if (/^[a-z]$/i.test(key)) return key.toUpperCase();
  const name = code.replace('Key', '').replace('Arrow', '').replace('Digit', '');
  return characters[name] ?? name;
}
