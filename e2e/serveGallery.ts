import { chromium } from 'playwright-core';
import type { TestProject } from 'vitest/node';
import { browserOptions } from './browserOptions';
import { serveBuiltPage } from './builtPage';

declare module 'vitest' {
  interface ProvidedContext {
    browserAddress: string;
    galleryAddress: string;
  }
}

/** Starts a browser and builds the gallery, once for all files of tests that need no window. */
export async function setup(tests: TestProject): Promise<() => Promise<void>> {
  const [browser, gallery] = await Promise.all([
    chromium.launchServer(browserOptions),
    serveBuiltPage('gallery/index.html'),
  ]);
  tests.provide('browserAddress', browser.wsEndpoint());
  tests.provide('galleryAddress', gallery.address);
  return async () => {
    await browser.close();
    await gallery.close();
  };
}
