export const modifiers = ['Shift', 'Control', 'Alt', 'Meta'] as const;
export type Modifier = (typeof modifiers)[number];

/** The modifier that a key stands for, on either side of the keyboard. */
export function findModifier(code: string): Modifier | undefined {
  return modifiers.find((modifier) => code.startsWith(modifier));
}
