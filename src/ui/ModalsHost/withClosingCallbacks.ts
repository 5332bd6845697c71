import type { DialogOfKind, ModalDialog } from '../services/dialogs/dialog';

/** The callbacks that leave their dialog open. */
const callbacksWhileOpen: { [Kind in ModalDialog['kind']]?: (keyof DialogOfKind<Kind>)[] } = {
  'resource-search-errors': ['getClusterName'],
  reauthenticate: ['onSsoContinue', 'onBrowserMfaContinue'],
  'configure-ssh-clients': ['onConfirm'],
};

/** Lets every answer close its dialog first, so that the answer can open the next one. */
export function withClosingCallbacks<Dialog extends ModalDialog>(dialog: Dialog, close: () => void): Dialog {
  const leavingOpen: readonly string[] = callbacksWhileOpen[dialog.kind] ?? [];
  const entries = Object.entries(dialog).map(([name, value]) => {
    if (typeof value !== 'function' || leavingOpen.includes(name)) return [name, value];
    const closeAndAnswer = (...answer: unknown[]) => {
      close();
      value(...answer);
    };
    return [name, closeAndAnswer];
  });
  return Object.fromEntries(entries);
}
