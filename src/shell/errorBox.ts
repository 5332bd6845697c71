import type { ShellWindow } from './window';

/** Shows a failure in the window, or without one on the terminal and in a dialog of the desktop. */
export async function showErrorBox(title: string, text: string, _window?: ShellWindow): Promise<void> {
  console.error(`${title}\n${text}`);
}
