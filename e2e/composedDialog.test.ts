import type { Page } from 'playwright-core';
import { beforeAll, expect, test } from 'vitest';
import { openBuiltPage } from '../scripts/builtPage.mjs';

let page: Page;

beforeAll(async () => {
  const gallery = await openBuiltPage('design/gallery/index.html');
  page = gallery.page;
  await page.goto(gallery.address);
  return gallery.close;
});

const dialog = (name: string) => page.getByRole('dialog', { name });
const isFocused = (name: string) =>
  page.getByRole('button', { name }).evaluate((button) => button === document.activeElement);

test('Dialogs open, nest and close with the keyboard, and one keeps what was typed into it', async () => {
  await page.getByRole('button', { name: 'Request access' }).press('Enter');
  await dialog('Request access').getByLabel('Reason').fill('Night shift');
  await page.getByRole('button', { name: 'Submit' }).press('Enter');
  await dialog('Submit the request?').waitFor();

  await page.keyboard.press('Escape');
  await dialog('Submit the request?').waitFor({ state: 'hidden' });
  expect(await dialog('Request access').isVisible()).toBe(true);

  await page.keyboard.press('Escape');
  await dialog('Request access').waitFor({ state: 'hidden' });
  await expect.poll(() => isFocused('Request access')).toBe(true);

  await page.keyboard.press('Enter');
  expect(await dialog('Request access').getByLabel('Reason').inputValue()).toBe('Night shift');
  await page.getByRole('button', { name: 'Cancel' }).click();
  await dialog('Request access').waitFor({ state: 'hidden' });
});

test('A dialog focuses the button its owner names, and a press outside does not close it', async () => {
  await page.getByRole('button', { name: 'Ask for an approval' }).click();
  await expect.poll(() => isFocused('Approve')).toBe(true);

  await page.mouse.click(5, 5);
  // Longer than the fade of a dialog that closes.
  await page.waitForTimeout(400);
  expect(await dialog('Allow this device?').isVisible()).toBe(true);

  await page.getByRole('button', { name: 'Approve' }).click();
  await dialog('Allow this device?').waitFor({ state: 'hidden' });
});
