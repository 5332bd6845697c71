import { type FocusEvent, useCallback, useState } from 'react';

/** Whether the pointer is over a card or row, or the keyboard in it: then it offers what else can be done. */
export function useAttention() {
  const [isPointedAt, setIsPointedAt] = useState(false);
  const [hasKeyboard, setHasKeyboard] = useState(false);
  // React would take the pointer to be here as long as it is over a menu that was opened from here, and never hear it
  // leave when that is gone.
  const watchPointer = useCallback((element: HTMLElement | null) => {
    const listening = new AbortController();
    const options = { signal: listening.signal };
    // Unlike the events of pointers, these let a finger be here until it taps elsewhere.
    element?.addEventListener('mouseenter', () => setIsPointedAt(true), options);
    element?.addEventListener('mouseleave', () => setIsPointedAt(false), options);
    return () => listening.abort();
  }, []);
  const attentionProps = {
    ref: watchPointer,
    onFocus: ({ target }: FocusEvent) => setHasKeyboard(target.matches(':focus-visible')),
    onBlur: ({ currentTarget, relatedTarget }: FocusEvent) => {
      // The focus may only move on to one of the buttons that are offered.
      if (!currentTarget.contains(relatedTarget)) setHasKeyboard(false);
    },
  };
  return { hasAttention: isPointedAt || hasKeyboard, attentionProps };
}
