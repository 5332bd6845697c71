import type { Page } from 'playwright-core';

/** A question that came by itself ignores the keys of its first moment, as they were meant for something else. */
export async function whenKeysCount(page: Page): Promise<void> {
  await page.waitForTimeout(600);
}
