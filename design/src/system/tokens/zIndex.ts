import { tokens } from './tokens';

/** What is drawn above what: a menu lies above a popover, and both above a modal. */
export const zIndex = tokens({
  hide: -1,
  base: 0,
  docked: 10,
  dropdown: 700,
  sticky: 800,
  banner: 900,
  overlay: 1100,
  modal: 1200,
  popover: 1300,
  menu: 1350,
  skipNav: 1400,
  toast: 1500,
  tooltip: 1600,
  max: 2147483647,
});
