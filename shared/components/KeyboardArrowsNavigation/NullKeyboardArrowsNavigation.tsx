import type { ReactNode } from 'react';
import { KeyboardArrowsNavigationContext } from './context';

const inertState = { activeIndex: -1, setActiveIndex() {}, addItem() {}, removeItem() {} };

/** Shows the rows of a navigable list where the keys belong to whatever has the focus. */
export function NullKeyboardArrowsNavigation({ children }: { children: ReactNode }) {
  return <KeyboardArrowsNavigationContext value={inertState}>{children}</KeyboardArrowsNavigationContext>;
}
