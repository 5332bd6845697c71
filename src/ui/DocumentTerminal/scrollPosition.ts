import type { Terminal } from '@xterm/xterm';

/** The emulator with a part that its types leave out: the line to which the user has scrolled last. */
type TerminalWithViewport = Terminal & { readonly _core: { readonly _viewport?: { _latestYDisp?: number } } };

/**
 * Moves the scroll bar to the lines that are shown, when the emulator next draws after a new size. It would leave the bar
 * where it is once the user has scrolled, and the next turn of the wheel would jump to other lines.
 */
export function moveScrollBar(term: Terminal): void {
  if (hasViewport(term) && term._core._viewport) term._core._viewport._latestYDisp = undefined;
}

function hasViewport(term: Terminal): term is TerminalWithViewport {
  return '_core' in term;
}
