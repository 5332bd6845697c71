import type { Platform } from '../runtimeSettings';

export const FUNCTION_KEYS: readonly string[] = Array.from({ length: 24 }, (_, index) => `F${index + 1}`);

export const ALLOWED_KEY_CODES: readonly string[] = [
  ...'0123456789',
  ...FUNCTION_KEYS,
  ...'ABCDEFGHIJKLMNOPQRSTUVWXYZ',
  'Space',
  'Tab',
  'CapsLock',
  'NumLock',
  'ScrollLock',
  'Backspace',
  'Delete',
  'Insert',
  'Enter',
  'Up',
  'Down',
  'Left',
  'Right',
  'Home',
  'End',
  'PageUp',
  'PageDown',
  'Escape',
  'IntlBackslash',
  ...",./\\`-=;'[]",
];

/** The modifiers of the platform, in the order in which a shortcut names them. */
export function getSupportedModifiers(platform: Platform): readonly string[] {
  return platform === 'darwin' ? ['Control', 'Option', 'Shift', 'Command'] : ['Ctrl', 'Alt', 'Shift'];
}

/**
 * Normalises a shortcut such as "Shift+Ctrl+a" to "Ctrl+Shift+A", the form by which key events are looked up. An empty
 * text switches a shortcut off.
 */
export function normalizeShortcut(
  text: string,
  platform: Platform,
): { shortcut: string; problems: string[] } {
  const tokens = putModifiersFirst(text.trim().split(/\s?\+\s?/), platform);
  if (tokens.every((token) => token === '')) return { shortcut: '', problems: [] };
  return {
    shortcut: tokens.map(adjustCasing).join('+'),
    problems: validateKeyCodeAndModifiers(tokens, platform),
  };
}

function putModifiersFirst(tokens: string[], platform: Platform): string[] {
  const supported = getSupportedModifiers(platform);
  return [
    ...supported.flatMap((modifier) => tokens.filter((token) => token === modifier)),
    ...tokens.filter((token) => !supported.includes(token)),
  ];
}

function validateKeyCodeAndModifiers(tokens: string[], platform: Platform): string[] {
  const supported = getSupportedModifiers(platform);
  const modifiers = tokens.slice(0, -1);
  const keyCode = tokens.at(-1) ?? '';
  const distinct = [...new Set(modifiers)];
  const unsupported = distinct.filter((modifier) => !supported.includes(modifier)).reverse();

  const problems: string[] = [];
  if (!ALLOWED_KEY_CODES.includes(adjustCasing(keyCode))) {
    problems.push(`"${keyCode}" cannot be used as a key code.`);
  }
  if (distinct.length < modifiers.length) problems.push('Duplicate modifier found.');
  if (unsupported.length > 0) {
    problems.push(
      `${quote(unsupported)} cannot be used as a modifier. Valid modifiers are: ${quote(supported)}.`,
    );
  }
  if (modifiers.length === 0 && !FUNCTION_KEYS.includes(keyCode)) {
    problems.push(`"${keyCode}" must be used together with a modifier.`);
  }
  return problems;
}

function adjustCasing(token: string): string {
  return token.length === 1 ? token.toUpperCase() : token;
}

function quote(words: readonly string[]): string {
  return words.map((word) => `"${word}"`).join(', ');
}
