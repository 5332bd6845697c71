import { openDisplay } from '../scripts/display.mjs';

/** Tests open real windows, also on a computer without a display. They move them, which Wayland lets nobody do. */
export async function setup() {
  delete process.env.WAYLAND_DISPLAY;
  await openDisplay();
}
