import type { Page } from 'playwright-core';

/** Waits until the shell has drawn something above the page. */
export async function whenLayerIsOpen(page: Page): Promise<void> {
  await page.waitForFunction(() => {
    const top = document.elementFromPoint(1, innerHeight - 1);
    return top?.parentElement === document.documentElement && top !== document.body;
  });
}
