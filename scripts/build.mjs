import { build as bundle } from 'esbuild';
import { projectDir, run } from './steps.mjs';

export { generateIcons } from './icons.mjs';

/** The programs that run in Node, by the name of their bundle in build/. */
const nodePrograms = {
  'demo/zeq': 'demo/zeq.ts',
  sharedProcess: 'src/sharedProcess/sharedProcess.ts',
  main: 'src/mainProcess/main.ts',
};

export function generateSchemas() {
  run('buf', ['generate'], { quiet: true });
}

export async function buildNodePrograms() {
  await bundle({
    absWorkingDir: projectDir,
    entryPoints: nodePrograms,
    outdir: 'build',
    bundle: true,
    packages: 'external',
    platform: 'node',
    target: 'node20',
    format: 'esm',
    sourcemap: 'linked',
    logLevel: 'warning',
  });
}
