import { expect, test } from 'vitest';
import { openGallery } from '../openGallery';

const { page, show } = await openGallery();

test('A list is searched and walked through with the keyboard, which stays in its field', async () => {
  await show('keyboard-lists');

  /** Opens the list, presses the keys and answers the cluster that is chosen then. */
  async function choose(search: string, ...keys: string[]) {
    await page.getByRole('button', { name: 'Choose a cluster' }).press('Enter');
    await page.keyboard.type(search);
    for (const key of keys) await page.keyboard.press(key);
    const isOpen = await page.getByRole('searchbox').isVisible();
    if (isOpen) await page.keyboard.press('Escape');
    return isOpen ? 'none' : page.locator('#chosen').textContent();
  }
  expect(await choose('', 'Enter')).toBe('none');
  expect(await choose('', 'ArrowUp', 'Enter')).toBe('quarry');
  expect(await choose(' PINE', 'Enter')).toBe('pinetree');
  expect(await choose('pine', 'ArrowDown', 'Enter')).toBe('pinetree-staging');
  expect(await choose('nowhere', 'ArrowDown', 'Enter')).toBe('none');
  // The row that has the focus goes before the highlighted one.
  expect(await choose('', 'ArrowDown', 'Tab', 'Tab', 'Enter')).toBe('halden-lab');
});
