import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { Screen } from './screen';
import { type Application, startApplication } from './startApplication';
import { whenInputCounts } from './whenInputCounts';

const rootClusterUri = '/clusters/access.halden.example';

let application: Application;
let page: Page;
let screen: Screen;
beforeAll(async () => {
  application = startApplication({ state: { workspacesState: { rootClusterUri, workspaces: {} } } });
  page = await application.getNextPage();
  screen = new Screen(page);
  await screen.tabs.filter({ hasText: 'halden' }).waitFor();
});
afterAll(() => application.remove());

test('a question of the daemon takes nothing of a command that is being typed', async () => {
  await screen.openTerminal();
  await screen.runInTerminal('echo ready');
  const question = application.zeq('demo', 'send', 'PromptHardwareKeyPIN');
  const pin = page.getByRole('textbox', { name: 'PIV PIN' });
  while (!(await pin.isVisible())) await page.keyboard.type('x');
  await page.keyboard.type('rm -rf build\n', { delay: 30 });
  expect(await pin.inputValue()).toBe('');

  await whenInputCounts(page);
  await page.keyboard.type('1234\n');
  expect((await question).output).toContain('1234');
});

test('a question that ends by itself keeps the rest of its answer from the shell below', async () => {
  await page.keyboard.press('Control+C');
  const question = application.zeq('demo', 'send', 'PromptHardwareKeyPIN');
  const pin = page.getByRole('textbox', { name: 'PIV PIN' });
  await pin.waitFor();
  await whenInputCounts(page);
  const end = application.zeq('demo', 'cancel');
  while (await pin.isVisible()) await page.keyboard.type('1');
  await page.keyboard.type('234\n', { delay: 30 });
  await Promise.all([question, end, whenInputCounts(page)]);
  await screen.runInTerminal('echo ov"er"');
  await screen.terminal.getByText(/^over$/).waitFor();
  expect(await screen.terminal.innerText()).not.toContain('234');
});

test('shortcuts rest behind a dialog, and Ctrl+W ends nothing', async () => {
  const count = await screen.tabs.count();
  await page.keyboard.press('Control+w');
  const question = application.zeq('demo', 'send', 'PromptHardwareKeyTouch');
  await page.getByText('Touch your YubiKey').waitFor();
  await whenInputCounts(page);
  await page.keyboard.press('Control+Shift+W');
  await page.keyboard.press('Escape');
  await question;
  expect(await screen.tabs.count()).toBe(count);
});

test("a question that can't be shown is cancelled, and the tabs go on", async () => {
  const question = application.zeq('demo', 'send', 'PromptMFA', '{"clusterUri": "nowhere", "totp": true}');
  await page.getByText("This question can't be shown").waitFor();
  await whenInputCounts(page);
  await page.getByRole('button', { name: 'Close', exact: true }).click();
  expect((await question).code).toBe(1);
  await screen.runInTerminal('echo $((40+2))');
  await screen.terminal.getByText(/^42$/).waitFor();
});
