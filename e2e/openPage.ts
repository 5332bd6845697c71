import { chromium, type Page } from 'playwright-core';
import { inject } from 'vitest';
import { serveBuiltPage } from './builtPage';

type OpenPage = { page: Page; close(): Promise<void> };

/** Opens an empty page in the headless browser that all files of tests share. */
export async function openPage({ width = 1280, height = 900 } = {}): Promise<OpenPage> {
  const browser = await chromium.connect(inject('browserAddress'));
  const page = await browser.newPage({ viewport: { width, height } });
  return { page, close: () => browser.close() };
}

/** Builds an HTML file of the project and opens it; `close` closes the page and ends the server. */
export async function openBuiltPage(htmlFile: string): Promise<OpenPage> {
  const server = await serveBuiltPage(htmlFile);
  const { page, close: closePage } = await openPage();
  await page.goto(server.address);

  async function close() {
    await closePage();
    await server.close();
  }
  return { page, close };
}
