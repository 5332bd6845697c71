import { type RefObject, useEffect, useRef } from 'react';

type Options = {
  shouldFocus: boolean;
  /** A change of any of these moves the focus again. */
  refocusDeps?: readonly unknown[];
};

/** Gives the focus to an element when it becomes visible. What the user reads above it stays in view. */
export function useRefAutoFocus<Element extends HTMLElement>({
  shouldFocus,
  refocusDeps = [],
}: Options): RefObject<Element | null> {
  const element = useRef<Element>(null);
  useEffect(() => {
    if (shouldFocus) element.current?.focus({ preventScroll: true });
  }, [shouldFocus, ...refocusDeps]);
  return element;
}
