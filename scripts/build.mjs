import { install } from './install.mjs';
import { main } from './steps.mjs';

await main(async () => {
  await install();
  const { buildApplication } = await import('./bundles.mjs');
  await buildApplication();
});
