import { expect, onTestFinished, test } from 'vitest';
import { openHalden } from './openHalden';
import { resizeWindow } from './resizeWindow';
import { startApplication } from './startApplication';

test('a terminal is drawn again whose program moved the cursor while another tab was in front', async () => {
  const application = startApplication();
  onTestFinished(() => application.remove());
  const screen = await openHalden(application);
  await screen.openTerminal();
  await screen.runInTerminal('while sleep 0.1; do printf x; done');
  await screen.openTerminal();
  await screen.runInTerminal('sleep 0.5; echo la"ter"');
  await screen.terminal.getByText(/^later$/).waitFor();
  await screen.page.keyboard.press('Control+Shift+W');
  // A look through Playwright's locators could make the browser draw what it has left out.
  const whichAreDrawn = () =>
    screen.page.evaluate(() =>
      Array.from(document.querySelectorAll('.xterm'), (terminal) => terminal.checkVisibility()),
    );
  await expect.poll(whichAreDrawn).toEqual([true]);
});

test('a terminal that was left while the window became lower shows its last lines', async () => {
  const application = startApplication();
  onTestFinished(() => application.remove());
  const screen = await openHalden(application);
  await screen.openTerminal();
  await screen.runInTerminal('seq 60');
  await screen.terminal.getByText(/^60$/).waitFor();
  await resizeWindow(screen.page, { width: 900, height: 400 });
  await screen.page.waitForFunction(() => innerHeight <= 400);
  await screen.page.keyboard.press('Alt+1');
  // Until the terminal would have been fitted to the new height.
  await screen.page.waitForTimeout(400);
  await screen.page.keyboard.press('Alt+2');
  await expect.poll(() => screen.terminal.innerText()).toMatch(/^60\s+.*[#$]\s*$/m);
});
