import { installBridge } from '#src/bridge/page';

// The connection is made while the interface itself is still being loaded.
installBridge();
await import('./boot');
