import { mkdirSync } from 'node:fs';
import path from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { openBuiltPage } from '../scripts/builtPage.mjs';

const pictures = path.resolve('build/pictures/gallery');

test('The gallery shows every section in both colour modes', async () => {
  const { page, address, close } = await openBuiltPage('design/gallery/index.html');
  onTestFinished(close);
  mkdirSync(pictures, { recursive: true });

  // In a test run React is built with its checks, which report a misused widget as an error.
  const complaints: string[] = [];
  page.on('console', (message) => {
    if (message.type() === 'error') complaints.push(message.text());
  });
  page.on('pageerror', (error) => complaints.push(error.message));

  for (const mode of ['light', 'dark']) {
    await page.goto(`${address}?mode=${mode}`);
    const links = await page.getByRole('navigation').getByRole('link').all();
    expect(links.length).toBeGreaterThan(0);

    for (const link of links) {
      await link.click();
      const id = new URL(page.url()).hash.slice(1);
      await page.locator(`section#${id}`).screenshot({
        path: path.join(pictures, `${id}-${mode}.png`),
        animations: 'disabled',
      });
    }
  }
  expect(complaints).toEqual([]);
});
