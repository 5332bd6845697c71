import { build } from 'esbuild';
import { projectDir } from './steps.mjs';

/** Runs TypeScript that may import any source of the project, from its root, and gives what it exports. */
export async function importSource(contents) {
  const bundle = await build({
    stdin: { contents, resolveDir: projectDir },
    bundle: true,
    platform: 'node',
    format: 'esm',
    write: false,
  });
  return import(`data:text/javascript,${encodeURIComponent(bundle.outputFiles[0].text)}`);
}
