import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { resizeWindow } from './resizeWindow';
import { Screen } from './screen';
import { type Application, startApplication } from './startApplication';
import { takePicture } from './takePicture';

let application: Application;
let page: Page;
let screen: Screen;
beforeAll(async () => {
  application = startApplication({ config: { theme: 'dark' } });
  page = await application.getNextPage();
  screen = new Screen(page);
  await resizeWindow(page, { width: 1280, height: 800 });
  await screen.getProfile('access.halden.example').click();
});
afterAll(() => application.remove());

test('a click on a label narrows the list, and pins show in every tab of the cluster', async () => {
  await page.getByText('env: dev').first().click();
  await page.getByText('airflow').waitFor({ state: 'detached' });
  for (const name of ['AWS sandbox', 'billing-dev']) {
    await page.getByText(name, { exact: true }).hover();
    await page.getByRole('button', { name: 'Pin', pressed: false }).click();
  }
  await page.mouse.move(0, 0);
  await page.getByRole('button', { name: 'Pin', pressed: true, disabled: false }).nth(1).waitFor();
  // The README opens with this picture, and tells how to renew it.
  await takePicture(page, 'resources/cards');

  await page.getByTitle('New Tab').click();
  await page.getByRole('tab', { name: 'Pinned Resources' }).filter({ visible: true }).click();
  await expect.poll(getVisibleCards).toEqual(['Select all', 'AWS sandbox', 'billing-dev']);
});

async function getVisibleCards(): Promise<(string | null)[]> {
  const boxes = await page.getByRole('checkbox').filter({ visible: true }).all();
  return Promise.all(boxes.map((box) => box.getAttribute('aria-label')));
}
