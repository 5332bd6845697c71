import { useEffectEvent, useLayoutEffect, useRef, useState } from 'react';

/** Whom the focus goes to from an element that vanished with its layer: a dialog may have been opened from a menu. */
const heirs = new WeakMap<Element, Element>();

/** Gives the focus back, once a layer closes, to the element that had it before the layer opened. */
export function useFocusRestoring(open: boolean, disableRestoreFocus: boolean) {
  const [wasOpen, setWasOpen] = useState(false);
  const [lastFocus, setLastFocus] = useState<Element | null>(null);
  if (open !== wasOpen) {
    setWasOpen(open);
    // Read while drawing, because new content may take the focus as soon as it is drawn.
    setLastFocus(open ? document.activeElement : null);
  }

  const isOpen = useRef(false);
  const restoreFocus = useEffectEvent((element: Element | null) => {
    if (disableRestoreFocus || !(element instanceof HTMLElement)) return;
    const focusAtClosing = document.activeElement;
    if (focusAtClosing && focusAtClosing !== document.body) heirs.set(focusAtClosing, element);
    // Waits until the layer's content is gone, and leaves the focus to what has taken its place and asked for it.
    queueMicrotask(() => {
      const isFree = [focusAtClosing, document.body].includes(document.activeElement);
      if (!isFree || isOpen.current) return;
      const heir = element.isConnected ? element : heirs.get(element);
      if (heir instanceof HTMLElement) heir.focus();
    });
  });

  useLayoutEffect(() => {
    if (!open) return;
    isOpen.current = true;
    return () => {
      isOpen.current = false;
      restoreFocus(lastFocus);
    };
  }, [open, lastFocus]);
}
