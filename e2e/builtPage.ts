import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import react from '@vitejs/plugin-react';
import { build, type InlineConfig, preview } from 'vite';

/** Builds an HTML file of the project as for users, and serves it until `close` is called. */
export async function serveBuiltPage(htmlFile: string) {
  const outDir = mkdtempSync(path.join(tmpdir(), 'lumio-page-'));
  const input = path.resolve(htmlFile);
  const config: InlineConfig = {
    root: path.dirname(input),
    configFile: false,
    logLevel: 'error',
    plugins: [react()],
    resolve: { tsconfigPaths: true },
    build: { outDir, emptyOutDir: true, chunkSizeWarningLimit: Infinity, rollupOptions: { input } },
    preview: { host: '127.0.0.1', port: 0 },
  };
  await build(config);
  const server = await preview(config);
  const address = new URL(path.basename(htmlFile), server.resolvedUrls?.local[0]).href;

  async function close() {
    await server.close();
    rmSync(outDir, { recursive: true });
  }
  return { address, close };
}
