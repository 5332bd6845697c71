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

/**
 * Moves the scroll bar only between the frames of a program that synchronizes its output. It would flicker while a
 * program erases the scrollback and prints everything again in each frame.
 */
export function keepScrollBarDuringFrames(term: TerminalWithCore): void {
  const { _viewport: viewport } = term._core;
  const moveBar = viewport._sync.bind(viewport);
  let isBehind = false;
  viewport._sync = (line) => {
    isBehind = term.modes.synchronizedOutputMode;
    if (!isBehind) moveBar(line);
  };
  term.onRender(() => {
    if (isBehind) viewport._sync();
  });
}
