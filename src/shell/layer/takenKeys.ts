type TakenKey = Pick<KeyboardEvent, 'code' | 'ctrlKey' | 'altKey' | 'isComposing'>;

/**
 * The key that an input method has taken on Windows without having a use for it, such as Ctrl+C and Escape. It comes no
 * other way. Arrow keys, Tab and Enter may have chosen a suggestion. Letters count by their place: such input methods are
 * used with US keyboards.
 */
export function findUnusedKey({
  code,
  ctrlKey,
  altKey,
  isComposing,
}: TakenKey): Pick<KeyboardEvent, 'key' | 'keyCode'> | undefined {
  if (isComposing) return undefined;
  if (code === 'Escape') return { key: code, keyCode: 27 };
  const character = ctrlKey && !altKey && /^(?:Key|Digit)(.)$/.exec(code)?.[1];
  return character ? { key: character.toLowerCase(), keyCode: character.charCodeAt(0) } : undefined;
}
