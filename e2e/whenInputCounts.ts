import type { Page } from 'playwright-core';

/** What came by itself ignores the keys or clicks of its first moment, as they were meant for something else. */
export async function whenInputCounts(page: Page): Promise<void> {
  await page.waitForTimeout(600);
}
