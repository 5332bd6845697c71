import { installBridge } from '#src/bridge/page/installBridge';

// The connection is made while the interface itself is still being loaded.
await installBridge();
await import('./boot');
