// A page of this project, built as for users and open in the computer's own Chromium: for tests and measurements.
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import react from '@vitejs/plugin-react';
import { chromium } from 'playwright-core';
import { build, preview } from 'vite';
import { findBrowser } from './install.mjs';
import { projectDir } from './steps.mjs';

/** Builds an HTML file of the project and serves it until `close` is called. */
export async function serveBuiltPage(htmlFile) {
  const outDir = mkdtempSync(path.join(tmpdir(), 'lumio-page-'));
  const input = path.join(projectDir, htmlFile);
  const config = {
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
  const address = new URL(path.basename(htmlFile), server.resolvedUrls.local[0]).href;

  async function close() {
    await server.close();
    rmSync(outDir, { recursive: true });
  }
  return { address, close };
}

/** Builds an HTML file of the project and opens it; `close` ends the browser and the server. */
export async function openBuiltPage(htmlFile, size) {
  const server = await serveBuiltPage(htmlFile);
  const { page, close: closePage } = await openPage(size);

  async function close() {
    await closePage();
    await server.close();
  }
  return { page, address: server.address, close };
}

/** Starts a browser with an empty page: unseen, or in a window on the given display. */
export async function openPage({ width = 1280, height = 900, display } = {}) {
  const executablePath = findBrowser();
  const browser = await chromium.launch({
    ...(executablePath ? { executablePath } : { channel: 'chrome' }),
    args: process.getuid?.() === 0 ? ['--no-sandbox'] : [],
    headless: !display,
    env: display ? { ...process.env, DISPLAY: display } : process.env,
  });
  const page = await browser.newPage({ viewport: { width, height } });
  return { page, close: () => browser.close() };
}
