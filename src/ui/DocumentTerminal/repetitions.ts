import type { Terminal } from '@xterm/xterm';

/** What repeats by a count: a character, inserted, deleted and scrolled lines, and steps from tab stop to tab stop. */
const repeatingSequences = ['b', 'L', 'M', 'S', 'T', 'I', 'Z'];

/**
 * Leaves out repetitions beyond the screen and its scrollback. The emulator repeats as often as it is told, and a few
 * bytes of a server's output could keep it busy for minutes.
 */
export function refuseEndlessRepetitions(term: Terminal): void {
  for (const final of repeatingSequences) {
    term.parser.registerCsiHandler({ final }, ([count]) => {
      const lines = term.rows + (term.options.scrollback ?? 0);
      const limit = final === 'b' ? term.rows * term.cols : lines;
      return typeof count === 'number' && count > limit;
    });
  }
}
