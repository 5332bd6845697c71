import type { ModalDialog } from '../services/dialogs/dialog';

/** Callbacks that leave the dialog open: the daemon ends it, or the view does when the action has succeeded. */
const stayingOpen = ['onSsoContinue', 'onBrowserMfaContinue', 'getClusterName'];

/** Lets every answer close its dialog first, so that the answer can open the next one. */
export function withClosingCallbacks<Dialog extends ModalDialog>(dialog: Dialog, close: () => void): Dialog {
  if (dialog.kind === 'configure-ssh-clients') return dialog;
  const entries = Object.entries(dialog).map(([name, value]) => {
    if (typeof value !== 'function' || stayingOpen.includes(name)) return [name, value];
    const closeAndAnswer = (...answer: unknown[]) => {
      close();
      value(...answer);
    };
    return [name, closeAndAnswer];
  });
  return Object.fromEntries(entries);
}
