// Tests run the pty host, the cleanup daemon and the demo `zeq` as programs of their own, so these are built before them.
export { buildTestPrograms as setup } from './bundles.mjs';
