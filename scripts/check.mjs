// Checks types and style.
import { install } from './install.mjs';
import { main, run } from './steps.mjs';

await main(async () => {
  install();
  const { generateSources } = await import('./bundles.mjs');
  await generateSources();
  run('tsc', ['-b']);
  run('biome', ['check'], { quiet: true });
});
