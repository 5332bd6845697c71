type Key = Pick<KeyboardEvent, 'type' | 'key' | 'altKey' | 'ctrlKey' | 'metaKey' | 'shiftKey'>;

/** What is typed with Ctrl and, on some keyboards, the Shift key. */
const withShift = new Map([
  ['/', '\x1f'],
  ['^', '\x1e'],
]);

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
