import type { Terminal } from '@xterm/xterm';
import { getTypedText } from '../frames/tab/earlyKeys';
import { endText } from '../services/strayInput';

/**
 * Sends what is typed on a row of the emulator's copy for screen readers, and leaves that row. They give a row the focus
 * to read it, and the emulator listens in its text area alone.
 */
export function sendKeysOfRows(term: Terminal): void {
  term.element?.addEventListener('keydown', (event) => {
    const typed = event.target !== term.textarea && getTypedText(event);
    if (!typed) return;
    event.preventDefault();
    endText();
    term.focus();
    // Enter, the space bar and Tab only lead back, and run nothing that was typed before.
    if (typed.trim()) term.input(typed);
  });
}
