import { useLayoutEffect, useRef } from 'react';
import type { OpenDialog } from '../services/dialogs/modalsService';

/** How long a question ignores input at least, and how long a pause ends the typing that was going on. */
const PAUSE_MS = 500;

const NEVER = Number.NEGATIVE_INFINITY;

/**
 * Keeps what is being typed elsewhere out of a question that comes by itself: the rest of a command, and its Enter, must
 * not become a password or an approval. Such a question shows at once and has the focus, but takes keys and clicks only
 * after a pause. One that goes by itself keeps the rest of a PIN from what lies below, such as a shell, until a pause, too.
 * Gives a function to call when the user has answered: what is typed next is for what lies below.
 */
export function useStrayInputGuard(shown: OpenDialog | undefined): () => void {
  const lastKeyTime = useRef(NEVER);
  const { id, isUnexpected = false } = shown ?? {};
  // Before the browser can deliver the next key.
  useLayoutEffect(() => {
    const isAnswerCut = performance.now() - lastKeyTime.current < PAUSE_MS;
    lastKeyTime.current = NEVER;
    const stopIgnoring = isUnexpected || isAnswerCut ? ignoreInputUntilPause() : undefined;
    // Comes second, and so gets only the keys that count.
    const noteKey = () => {
      lastKeyTime.current = performance.now();
    };
    if (id) window.addEventListener('keydown', noteKey, { capture: true });
    return () => {
      stopIgnoring?.();
      window.removeEventListener('keydown', noteKey, { capture: true });
    };
  }, [id, isUnexpected]);

  return () => {
    lastKeyTime.current = NEVER;
  };
}

/** Gives the function that ends it early. */
function ignoreInputUntilPause(): () => void {
  let timer = setTimeout(stop, PAUSE_MS);
  const names = ['keydown', 'keypress', 'keyup', 'paste', 'click'] as const;

  function ignore(event: Event): void {
    event.preventDefault();
    event.stopImmediatePropagation();
    if (event.type !== 'keydown') return;
    clearTimeout(timer);
    timer = setTimeout(stop, PAUSE_MS);
  }

  function stop(): void {
    clearTimeout(timer);
    for (const name of names) window.removeEventListener(name, ignore, { capture: true });
  }

  for (const name of names) window.addEventListener(name, ignore, { capture: true });
  return stop;
}
