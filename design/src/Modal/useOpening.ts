import { useState } from 'react';
import { takeTurn } from './layerStack';

export interface Opening {
  turn: number;
  /** The element that had the focus before. */
  lastFocus: Element | null;
}

/**
 * What an open layer found when it opened; the same until it closes. Read while drawing, because new content may take
 * the focus as soon as it is drawn, and because a menu that opens together with its dialog is drawn after it.
 */
export function useOpening(open: boolean): Opening | undefined {
  const [opening, setOpening] = useState<Opening>();
  if (open !== Boolean(opening)) {
    setOpening(open ? { turn: takeTurn(), lastFocus: document.activeElement } : undefined);
  }
  return opening;
}
