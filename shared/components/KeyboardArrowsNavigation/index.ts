export {
  KeyboardArrowsNavigationContext,
  type RunItem,
  useKeyboardArrowsNavigation,
  useKeyboardArrowsNavigationStateUpdate,
} from './context';
export { KeyboardArrowsNavigation } from './KeyboardArrowsNavigation';
export { NullKeyboardArrowsNavigation } from './NullKeyboardArrowsNavigation';
