export {
  KeyboardArrowsNavigationContext,
  type RunItem,
  useHighlightAttributes,
  useKeyboardArrowsNavigation,
  useKeyboardArrowsNavigationStateUpdate,
} from './context';
export { KeyboardArrowsNavigation } from './KeyboardArrowsNavigation';
export { NullKeyboardArrowsNavigation } from './NullKeyboardArrowsNavigation';
export type { KeyboardArrowNavigationKeys } from './nextIndex';
