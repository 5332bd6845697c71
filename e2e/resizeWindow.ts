import type { Page } from 'playwright-core';

type Bounds = { width: number; height: number } | { windowState: 'minimized' };

export async function resizeWindow(page: Page, bounds: Bounds): Promise<void> {
  const devTools = await page.context().newCDPSession(page);
  const { windowId } = await devTools.send('Browser.getWindowForTarget');
  await devTools.send('Browser.setWindowBounds', { windowId, bounds });
}
