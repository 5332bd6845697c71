import { type FocusEvent, useState } from 'react';

/** Whether the pointer is over a card or row, or the keyboard in it: then it offers what else can be done. */
export function useAttention() {
  const [isPointedAt, setIsPointedAt] = useState(false);
  const [hasKeyboard, setHasKeyboard] = useState(false);
  const attentionProps = {
    onPointerEnter: () => setIsPointedAt(true),
    onPointerLeave: () => setIsPointedAt(false),
    onFocus: ({ target }: FocusEvent) => setHasKeyboard(target.matches(':focus-visible')),
    onBlur: ({ currentTarget, relatedTarget }: FocusEvent) => {
      // What is offered may be just about to get the focus.
      if (!currentTarget.contains(relatedTarget)) setHasKeyboard(false);
    },
  };
  return { hasAttention: isPointedAt || hasKeyboard, attentionProps };
}
