import type { TerminalWithCore } from './emulatorCore';

/**
 * Moves the scroll bar to the visible lines after each resize. Once the user has scrolled, the emulator would leave the
 * bar where it was, and the next turn of the wheel would jump to other lines.
 */
export function moveScrollBar(term: TerminalWithCore): void {
  const { _viewport: viewport } = term._core;
  const move = () => {
    viewport._latestYDisp = undefined;
  };
  move();
  term.onResize(move);
}
