import { build as bundle } from 'esbuild';
import { projectDir, run } from './steps.mjs';

export { generateIcons } from './icons.mjs';

/** The application's own programs that run in Node, by the name of their bundle in build/. */
const nodePrograms = {
  sharedProcess: 'src/sharedProcess/sharedProcess.ts',
  main: 'src/mainProcess/main.ts',
};

const bundleOptions = {
  absWorkingDir: projectDir,
  bundle: true,
  packages: 'external',
  platform: 'node',
  target: 'node20',
  format: 'esm',
  sourcemap: 'linked',
  logLevel: 'warning',
};

export function generateSchemas() {
  run('buf', ['generate'], { quiet: true });
}

export async function buildNodePrograms(names = Object.keys(nodePrograms)) {
  const entryPoints = Object.fromEntries(names.map((name) => [name, nodePrograms[name]]));
  await bundle({ ...bundleOptions, entryPoints, outdir: 'build' });
}

/** The demo's commands start in a terminal tab, so each of them loads only the pieces that it needs. */
export async function buildDemoZeq() {
  await bundle({
    ...bundleOptions,
    entryPoints: { zeq: 'demo/zeq.ts' },
    outdir: 'build/demo',
    splitting: true,
  });
}

/** The page that the window shows. */
export function buildInterface() {
  run('vite', ['build', 'src/ui', '--logLevel', 'warn']);
}
