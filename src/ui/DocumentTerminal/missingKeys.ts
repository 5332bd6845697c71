type Key = Pick<KeyboardEvent, 'type' | 'key' | 'altKey' | 'ctrlKey' | 'metaKey' | 'shiftKey'>;

/** What terminals send for keys that the emulator leaves out: Alt with an arrow key moves by a word. */
export function getMissingSequence({
  type,
  key,
  altKey,
  ctrlKey,
  metaKey,
  shiftKey,
}: Key): string | undefined {
  if (type !== 'keydown' || metaKey) return undefined;
  // On some keyboards it takes the Shift key.
  if (ctrlKey && !altKey && key === '/') return '\x1f';
  if (!altKey || ctrlKey || shiftKey) return undefined;
  switch (key) {
    case 'ArrowRight':
      return '\x1bf';
    case 'ArrowLeft':
      return '\x1bb';
    default:
      return undefined;
  }
}
