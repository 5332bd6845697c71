import { type PointerEvent, useCallback, useEffect, useRef, useState } from 'react';

const SCROLL_MS = 700;

/** Whether a card lies over its neighbours. It falls back when the pointer leaves it. */
export function usePopOut() {
  const [isPoppedOut, setIsPoppedOut] = useState(false);
  const timer = useRef<number>(undefined);
  useEffect(() => () => window.clearTimeout(timer.current), []);

  const popOut = useCallback(() => setIsPoppedOut(true), []);

  /** A card whose top is out of sight is brought back first, or nobody would see where it went. */
  function leave({ currentTarget: card }: PointerEvent<HTMLElement>) {
    if (!isPoppedOut || card.getBoundingClientRect().top >= 0) {
      setIsPoppedOut(false);
      return;
    }
    card.scrollIntoView({ behavior: 'smooth', block: 'start' });
    window.clearTimeout(timer.current);
    timer.current = window.setTimeout(() => setIsPoppedOut(false), SCROLL_MS);
  }
  return { isPoppedOut, popOut, leave };
}
