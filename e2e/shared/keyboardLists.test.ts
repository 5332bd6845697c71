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
  /** What assistive tools are told of. */
  const getHighlighted = () =>
    page.getByRole('searchbox').evaluate((field) => {
      const id = field.getAttribute('aria-activedescendant');
      return id && document.getElementById(id)?.textContent;
    });
  expect(await choose('', 'Enter')).toBe('none');
  expect(await choose('', 'ArrowUp', 'Enter')).toBe('quarry');
  expect(await choose(' PINE', 'Enter')).toBe('pinetree');
  expect(await choose('pine', 'ArrowDown', 'Enter')).toBe('pinetree-staging');
  await page.getByRole('button', { name: 'Choose a cluster' }).press('Enter');
  expect(await getHighlighted()).toBe(null);
  await page.keyboard.type('pine');
  expect(await getHighlighted()).toBe('pinetree');
  await page.keyboard.press('Escape');
  expect(await choose('nowhere', 'ArrowDown', 'Enter')).toBe('none');
  // The row that has the focus goes before the highlighted one.
  expect(await choose('', 'ArrowDown', 'Tab', 'Tab', 'Enter')).toBe('halden-lab');
});
