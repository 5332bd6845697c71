import type { Page } from 'playwright-core';

/** What came by itself ignores the keys or clicks of its first moment, as they were meant for something else. */
export async function whenInputCounts(page: Page): Promise<void> {
  // A busy computer draws it late, and the moment begins only then.
  await page.evaluate(
    () => new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn))),
  );
  await page.waitForTimeout(600);
}
