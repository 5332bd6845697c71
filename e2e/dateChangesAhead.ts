import type { Page } from 'playwright-core';

/**
 * Lets the window take no click, for a minute, on what changes from now on. Usually it does so for half a second, and a
 * busy computer may not click within that. The window is of no use for other tests afterwards.
 */
export async function dateChangesAhead(page: Page): Promise<void> {
  await page.evaluate(() => {
    const getTime = performance.now.bind(performance);
    performance.now = () => getTime() + 60_000;
  });
}
