type Key = Pick<KeyboardEvent, 'type' | 'key' | 'altKey' | 'ctrlKey' | 'metaKey' | 'shiftKey'>;

/** Characters that mean something with Ctrl; on some keyboards they take the Shift key, too. */
const withShift = new Map([
  ['/', '\x1f'],
  ['^', '\x1e'],
]);

/** Gives what terminals send for a key that the emulator leaves out. Alt with an arrow key moves by a word. */
export function getMissingSequence({
  type,
  key,
  altKey,
  ctrlKey,
  metaKey,
  shiftKey,
}: Key): string | undefined {
  if (type !== 'keydown' || metaKey) return undefined;
  if (ctrlKey && !altKey) return withShift.get(key);
  if (!altKey || shiftKey) return undefined;
  switch (key) {
    case 'ArrowRight':
      return '\x1bf';
    case 'ArrowLeft':
      return '\x1bb';
    default:
      return undefined;
  }
}
