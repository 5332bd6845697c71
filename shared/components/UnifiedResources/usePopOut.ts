import {
  type FocusEvent,
  type SyntheticEvent,
  useCallback,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';

const SCROLL_MS = 700;

/** Whether a card lies over its neighbours. It falls back when the pointer or the keyboard leaves it. */
export function usePopOut() {
  const [isPoppedOut, setIsPoppedOut] = useState(false);
  const timer = useRef<number>(undefined);
  useEffect(() => () => window.clearTimeout(timer.current), []);

  const popOut = useCallback(() => setIsPoppedOut(true), []);
  const card = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    // In the lowest row it opens to where nobody would see it.
    if (isPoppedOut) card.current?.scrollIntoView({ behavior: 'smooth', block: 'nearest' });
  }, [isPoppedOut]);

  /** A card whose top is out of sight is brought back first, or nobody would see where it went. */
  function leave({ currentTarget: card }: SyntheticEvent<HTMLElement>) {
    if (!isPoppedOut || card.getBoundingClientRect().top >= 0) {
      setIsPoppedOut(false);
      return;
    }
    card.scrollIntoView({ behavior: 'smooth', block: 'start' });
    window.clearTimeout(timer.current);
    timer.current = window.setTimeout(() => setIsPoppedOut(false), SCROLL_MS);
  }
  function leaveWithFocus(event: FocusEvent<HTMLElement>) {
    const { currentTarget: card, relatedTarget } = event;
    if (!card.contains(relatedTarget) && !card.matches(':hover')) leave(event);
  }
  return { isPoppedOut, popOut, popOutProps: { ref: card, onMouseLeave: leave, onBlur: leaveWithFocus } };
}
