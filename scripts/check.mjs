// Checks types and style.
import { install } from './install.mjs';
import { main, runScript } from './steps.mjs';

await main(async () => {
  await install();
  const { generateSources } = await import('./bundles.mjs');
  await generateSources();
  runScript('typescript/bin/tsc', ['-b']);
  runScript('@biomejs/biome/bin/biome', ['check'], { quiet: true });
});
