import { useLayoutEffect } from 'react';
import type { OpenDialog } from '../services/dialogs/modalsService';

/** How long a question ignores keys at least, and how long a pause ends the typing that was going on. */
const PAUSE_MS = 500;

/**
 * Keeps what is being typed elsewhere out of a question that comes by itself: the rest of a command, and its Enter, must
 * not become a password or an approval. Such a question shows at once and has the focus, but takes keys only after a
 * pause.
 */
export function useStrayKeysGuard(shown: OpenDialog | undefined): void {
  const unexpectedId = shown?.isUnexpected ? shown.id : undefined;
  // Before the browser can deliver the next key.
  useLayoutEffect(() => {
    return unexpectedId ? ignoreKeysUntilPause() : undefined;
  }, [unexpectedId]);
}

/** Gives the function that ends it early. */
function ignoreKeysUntilPause(): () => void {
  let timer = setTimeout(stop, PAUSE_MS);
  const names = ['keydown', 'keypress', 'keyup', 'paste'] as const;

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
