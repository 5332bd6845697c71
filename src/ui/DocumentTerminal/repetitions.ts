import type { Terminal } from '@xterm/xterm';

/** What repeats by a count: a character, inserted, deleted and scrolled lines, and steps from tab stop to tab stop. */
const repeatingSequences = ['b', 'L', 'M', 'S', 'T', 'I', 'Z'];

/** "All lines" is written as a large number by some programs, but not often. */
const MOST_EXTRA_STEPS = 10_000;

/**
 * Leaves out repetitions beyond the screen once they take too long. The emulator repeats as often as it is told, and a
 * few bytes of a server's output could keep it busy for minutes.
 */
export function refuseEndlessRepetitions(term: Terminal): void {
  let extraSteps = 0;
  let second = 0;
  for (const final of repeatingSequences) {
    term.parser.registerCsiHandler({ final }, ([count]) => {
      const stepsOnScreen = final === 'b' ? term.rows * term.cols : Math.max(term.rows, term.cols);
      if (typeof count !== 'number' || count <= stepsOnScreen) return false;
      const now = Math.floor(performance.now() / 1000);
      extraSteps = now === second ? extraSteps + count : count;
      second = now;
      return extraSteps > MOST_EXTRA_STEPS;
    });
  }
}
