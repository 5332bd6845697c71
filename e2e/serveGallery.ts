import type { TestProject } from 'vitest/node';
import { serveBuiltPage } from './builtPage';

declare module 'vitest' {
  interface ProvidedContext {
    galleryAddress: string;
  }
}

/** Builds the gallery once for all files of tests that open it. */
export async function setup(tests: TestProject): Promise<() => Promise<void>> {
  const { address, close } = await serveBuiltPage('gallery/index.html');
  tests.provide('galleryAddress', address);
  return close;
}
