// Tests run the pty host, the cleanup daemon and the demo `zeq` as programs of their own, which are built first.
export { buildTestPrograms as setup } from './bundles.mjs';
