import { setTimeout as sleep } from 'node:timers/promises';

const momentMs = 2000;
const timeForChoiceMs = 30_000;

/**
 * What the user does outside of the application: touching the security key, or following steps on a page of a made-up
 * cluster, which nobody can serve. Here it happens by itself after a moment, or at once by `zeq demo touch`.
 */
export class Touches {
  readonly #waiting = new Set<AbortController>();

  /** Where the user may do something else instead, it takes longer. */
  async wait(signal: AbortSignal, { hasChoice = false } = {}): Promise<void> {
    const touch = new AbortController();
    this.#waiting.add(touch);
    try {
      await sleep(hasChoice ? timeForChoiceMs : momentMs, undefined, {
        signal: AbortSignal.any([signal, touch.signal]),
      });
    } catch (error) {
      if (!touch.signal.aborted) throw error;
    } finally {
      this.#waiting.delete(touch);
    }
  }

  /** Waits while the application asks for the touch. An answer will do, too: whatever comes first ends the other. */
  async waitWhile(
    signal: AbortSignal,
    ask: (signal: AbortSignal) => Promise<void>,
    options?: { hasChoice: boolean },
  ): Promise<void> {
    const end = new AbortController();
    const either = AbortSignal.any([signal, end.signal]);
    try {
      await Promise.race([this.wait(either, options), ask(either)]);
    } finally {
      end.abort();
    }
  }

  /** Tells how many were waiting. */
  finish(): number {
    const waiting = [...this.#waiting];
    for (const touch of waiting) touch.abort();
    return waiting.length;
  }
}
