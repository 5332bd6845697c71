import { type RefObject, useEffect, useRef } from 'react';

type Options = {
  shouldFocus: boolean;
  /** A change of any of these moves the focus again. */
  refocusDeps?: readonly unknown[];
};

/** Focuses an element once `shouldFocus` is true, but doesn't scroll to it, so that the text above it stays in view. */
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
