// Tests run the demo `zeq` as a program of its own, so its bundle is made anew before them.
export { buildDemoZeq as setup } from './build.mjs';
