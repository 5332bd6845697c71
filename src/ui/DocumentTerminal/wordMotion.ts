type Key = Pick<KeyboardEvent, 'type' | 'key' | 'altKey' | 'ctrlKey' | 'metaKey' | 'shiftKey'>;

/** What Alt with an arrow key sends, so that shells move by a word. */
export function getWordMotion({ type, key, altKey, ctrlKey, metaKey, shiftKey }: Key): string | undefined {
  if (type !== 'keydown' || !altKey || ctrlKey || metaKey || shiftKey) return undefined;
  switch (key) {
    case 'ArrowRight':
      return '\x1bf';
    case 'ArrowLeft':
      return '\x1bb';
    default:
      return undefined;
  }
}
