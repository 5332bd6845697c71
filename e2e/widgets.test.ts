import type { Locator, Page } from 'playwright-core';
import { beforeAll, beforeEach, expect, onTestFinished, test } from 'vitest';
import { openBuiltPage } from '../scripts/builtPage.mjs';

let page: Page;
let address: string;

beforeAll(async () => {
  const gallery = await openBuiltPage('design/gallery/index.html', { width: 800, height: 600 });
  ({ page, address } = gallery);
  return gallery.close;
});

beforeEach(() => page.goto(address));

function button(section: string, name: string): Locator {
  return page.locator(`section#${section}`).getByRole('button', { name, exact: true }).first();
}

/** The text of the element that has the focus, or else its title or its kind. */
function focused(): Promise<string | undefined> {
  return page.evaluate(() => {
    const element = document.activeElement;
    return element?.textContent || element?.getAttribute('title') || element?.tagName;
  });
}

/** Where the focus goes with each of these keys. */
async function focusAfter(keys: string[]): Promise<unknown[]> {
  const stops: unknown[] = [];
  for (const key of keys) {
    await page.keyboard.press(key);
    stops.push(await focused());
  }
  return stops;
}

async function edges(element: Locator) {
  const box = await element.boundingBox();
  if (!box) throw new Error('The element is not drawn.');
  return { left: box.x, top: box.y, right: box.x + box.width, bottom: box.y + box.height };
}

test('Stacked dialogs hold the focus, the uppermost first, and give it back one after the other', async () => {
  await button('dialogs', 'Log in').press('Enter');
  const login = page.getByRole('dialog').filter({ hasText: 'User name' });
  await page.keyboard.press('Escape');
  await page.mouse.click(5, 5);
  expect(await focusAfter(['Tab', 'Tab', 'Tab', 'Tab', 'Tab', 'Shift+Tab'])).toEqual([
    'Close',
    'INPUT',
    'Continue',
    'Forget this cluster',
    'Close',
    'Forget this cluster',
  ]);
  await page.getByLabel('User name').fill('alice');
  await login.getByRole('button', { name: 'Forget this cluster' }).press('Enter');

  expect(await focusAfter(['Tab', 'Shift+Tab'])).toEqual(['Forget', 'Cancel']);
  await page.getByTitle('Open menu').last().click();
  await page.getByRole('menu').waitFor();
  // One press closes every layer that the key may close.
  expect(await focusAfter(['Escape'])).toEqual(['Forget this cluster']);
  expect(await page.getByRole('menu').count()).toBe(0);
  expect(await page.getByRole('dialog').count()).toBe(1);

  await page.getByRole('button', { name: 'Continue' }).press('Enter');
  expect(await login.isVisible()).toBe(false);
  expect(await focused()).toBe('Log in');
  await page.keyboard.press('Enter');
  expect(await page.getByLabel('User name').inputValue()).toBe('alice');
});

test('A second click on its button closes a popover', async () => {
  const opener = button('popovers', 'Below');
  await opener.click();
  const { left, top } = await edges(opener);

  const isShown: boolean[] = [];
  for (const _click of ['second', 'third']) {
    await page.mouse.click(left + 5, top + 5);
    isShown.push(await page.getByText('Three sessions').isVisible());
  }
  expect(isShown).toEqual([false, true]);
});

test('A popover stays inside a window that shrinks, and grows away from its fixed corner', async () => {
  onTestFinished(() => page.setViewportSize({ width: 800, height: 600 }));
  await button('popovers', 'Right').click();
  const panel = page.getByText('Three sessions').locator('../..');
  expect((await edges(panel)).right).toBe(784);
  await page.setViewportSize({ width: 790, height: 600 });
  await expect.poll(async () => (await edges(panel)).right).toBe(774);
  await page.keyboard.press('Escape');

  await button('popovers', 'Grow').click();
  const list = page.getByText('Line 1').locator('../..');
  const before = await edges(list);
  await page.getByRole('button', { name: 'Add a line' }).click();
  const after = await edges(list);
  expect(after.top).toBeLessThan(before.top);
  expect(after).toMatchObject({ right: before.right, bottom: before.bottom });
});

test('A menu is used with the keyboard alone, and only its entries close it', async () => {
  const menu = page.getByRole('menu');
  const opener = page.locator('section#menus').getByTitle('Open menu').first();
  await opener.click();
  await page.getByText('Connect as').click();
  expect(await menu.isVisible()).toBe(true);
  await page.keyboard.press('Escape');

  await opener.press('Enter');
  expect(await focusAfter(['ArrowDown', 'ArrowDown', 'ArrowDown', 'ArrowUp'])).toEqual([
    'alice',
    'bob',
    'alice',
    'bob',
  ]);
  expect(await focusAfter(['Enter'])).toEqual(['Open menu']);
  expect(await menu.count()).toBe(0);
  expect(await page.getByText('Connected as bob').count()).toBe(1);
});

test('A menu opens with its first entry level with its anchor', async () => {
  const opener = button('menus', 'Level with its first entry');
  await opener.click();
  const [anchor, entry] = [
    await edges(opener),
    await edges(page.getByRole('menuitem', { name: 'Newest first' })),
  ];

  expect(entry.right).toBe(anchor.right);
  expect(entry.top + entry.bottom).toBe(anchor.top + anchor.bottom);
});

test('A tooltip waits, turns over at the edge of the window, and shows only what is cut off if told so', async () => {
  const tooltip = page.getByRole('tooltip');
  await page.clock.install({ time: 0 });
  await page.clock.pauseAt(1000);
  onTestFinished(() => page.clock.resume());
  await page.goto(address);

  const slow = button('tooltips', 'After half a second');
  await slow.evaluate((element) => element.scrollIntoView());
  await slow.hover();
  await page.clock.runFor(499);
  expect(await tooltip.count()).toBe(0);
  await page.clock.runFor(200);
  expect((await edges(tooltip)).top).toBeGreaterThan((await edges(slow)).bottom);

  await page.getByText('db.example', { exact: true }).hover();
  await page.clock.runFor(500);
  expect(await tooltip.count()).toBe(0);
  await page.getByText('payments-database-1.north.example').hover();
  await page.clock.runFor(500);
  expect(await tooltip.textContent()).toBe('payments-database-1.north.example');
});

test('A copy counts as made only when the clipboard has taken it', async () => {
  const copy = button('dates-labels-and-copying', 'Copy');
  const offered = new Promise((resolve) => {
    page.once('dialog', async (dialog) => {
      resolve([dialog.message(), dialog.defaultValue()]);
      await dialog.dismiss();
    });
  });
  await page.evaluate(() => {
    navigator.clipboard.writeText = () => Promise.reject(new Error('Write permission denied.'));
  });
  await copy.click();
  expect(await offered).toEqual([
    'Cannot copy to clipboard. Use Ctrl/Cmd + C.\nWrite permission denied.',
    'north.example',
  ]);
  expect(await copy.textContent()).toBe('Copy');

  await page.reload();
  await copy.click();
  await page.getByRole('button', { name: 'Copied' }).waitFor();
});
