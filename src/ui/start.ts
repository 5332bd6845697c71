import { installBridge } from '#src/bridge/page/installBridge';

// Meanwhile, the browser already loads the files of the interface: `vite.config.ts` has them preloaded.
await installBridge();
await import('./boot');
