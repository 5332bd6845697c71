import {
  createContext,
  type ReactNode,
  use,
  useCallback,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
} from 'react';

const Context = createContext<() => boolean>(() => true);

type TabFocusProps = { visible: boolean; children: ReactNode };

/** Lets a tab's views take the focus, also those that arrive late, but not from a field to which the user has gone. */
export function TabFocus({ visible, children }: TabFocusProps) {
  const focusedBefore = useRef<Element>(null);
  useLayoutEffect(() => {
    if (visible) focusedBefore.current = document.activeElement;
  }, [visible]);
  const isFocusFree = useCallback(() => {
    const focused = document.activeElement;
    return focused === focusedBefore.current || !focused?.matches('input, textarea');
  }, []);
  return <Context value={isFocusFree}>{children}</Context>;
}

/** Gives the focus to a view when it is shown: with its tab, or later if it wasn't ready. */
export function useFocusWhenShown(isShown: boolean, focus: () => void): void {
  const isFocusFree = use(Context);
  const takeFocus = useEffectEvent(() => {
    if (isFocusFree()) focus();
  });
  useEffect(() => {
    if (isShown) takeFocus();
  }, [isShown]);
}
