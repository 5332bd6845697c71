import { ensureError } from '#common/error';
import { showErrorBox } from '#src/shell/errorBox';

/** Tells the user of a failure that ends the application. */
export async function showDialogWithError(title: string, thrown: unknown): Promise<void> {
  const error = ensureError(thrown);
  await showErrorBox(title, error.stack || error.message);
}
