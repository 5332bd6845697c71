import { createContext, use, useCallback, useEffect } from 'react';

/** What the Enter key does for a row. */
export type RunItem = () => void;

interface NavigationState {
  /** The highlighted row, or -1. */
  activeIndex: number;
  setActiveIndex(index: number): void;
  addItem(index: number, onRun: RunItem): void;
  removeItem(index: number): void;
}

export const KeyboardArrowsNavigationContext = createContext<NavigationState | undefined>(undefined);

function useNavigationState(caller: string): NavigationState {
  const state = use(KeyboardArrowsNavigationContext);
  if (state) return state;
  throw new Error(`\`${caller}\` must be used in the context of \`KeyboardArrowNavigationContext\`.`);
}

/**
 * Makes a row reachable by the arrow keys of the list around it. `onRun` should stay the same from one drawing to the
 * next. Call `scrollIntoViewIfActive` with the row's element whenever `isActive` changes.
 */
export function useKeyboardArrowsNavigation({ index, onRun }: { index: number; onRun: RunItem }) {
  const { activeIndex, addItem, removeItem } = useNavigationState('useKeyboardArrowsNavigation');
  const isActive = index === activeIndex;

  useEffect(() => {
    addItem(index, onRun);
    return () => removeItem(index);
  }, [index, onRun, addItem, removeItem]);

  const scrollIntoViewIfActive = useCallback(
    (element: Element | null) => {
      if (isActive) element?.scrollIntoView({ block: 'center' });
    },
    [isActive],
  );
  return { isActive, scrollIntoViewIfActive };
}

/** For the owner of a list, which may highlight the first match of a search. */
export function useKeyboardArrowsNavigationStateUpdate() {
  const { setActiveIndex } = useNavigationState('useKeyboardArrowsNavigationStateUpdate');
  return { setActiveIndex };
}
