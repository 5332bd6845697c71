// Tests open real windows, also on a computer without a display.
export { openDisplay as setup } from '../scripts/display.mjs';
