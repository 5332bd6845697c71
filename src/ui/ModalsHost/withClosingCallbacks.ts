import type { ModalDialog } from '../services/dialogs/dialog';

/** Lets every answer close its dialog first, so that the answer can open the next one. */
export function withClosingCallbacks<Dialog extends ModalDialog>(dialog: Dialog, close: () => void): Dialog {
  const entries = Object.entries(dialog).map(([name, value]) => {
    if (typeof value !== 'function') return [name, value];
    const closeAndAnswer = (...answer: unknown[]) => {
      close();
      value(...answer);
    };
    return [name, closeAndAnswer];
  });
  return Object.fromEntries(entries);
}
