import type { Terminal } from '@xterm/xterm';

/**
 * Sends text that comes without a key, such as from an emoji picker or a dictation. The emulator leaves it out while it
 * serves screen readers.
 */
export function sendInsertedText(term: Terminal): void {
  const { textarea } = term;
  let isKeyDown = false;
  textarea?.addEventListener('keydown', () => {
    isKeyDown = true;
  });
  textarea?.addEventListener('keyup', () => {
    isKeyDown = false;
  });
  textarea?.addEventListener('input', (event) => {
    if (!(event instanceof InputEvent) || event.inputType !== 'insertText' || !event.data) return;
    if (term.options.screenReaderMode && !isKeyDown) term.input(event.data);
  });
}
