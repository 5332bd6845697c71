import type { Page } from 'playwright-core';

export async function resizeWindow(page: Page, bounds: { width: number; height: number }): Promise<void> {
  const devTools = await page.context().newCDPSession(page);
  const { windowId } = await devTools.send('Browser.getWindowForTarget');
  await devTools.send('Browser.setWindowBounds', { windowId, bounds });
}
