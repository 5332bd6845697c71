// Terminals of a measured window, and how fast they answer.
import { setTimeout as delay } from 'node:timers/promises';
import { exposeObjects } from './measuredWindow.mjs';

const keyCount = 40;

export async function openTerminal(page) {
  await page.keyboard.down('Control');
  await page.keyboard.down('Shift');
  await page.keyboard.press('Backquote');
  await page.keyboard.up('Shift');
  await page.keyboard.up('Control');
  await page.waitForFunction(() => {
    const rows = [...document.querySelectorAll('.xterm-rows')].find((element) => element.checkVisibility());
    return /[#$]/.test(rows?.textContent);
  });
}

/** Gives the page's script the terminal that shows. */
export async function exposeTerminal(page) {
  await exposeObjects(page, 'terminals', ['onLineFeed', 'loadAddon', 'write']);
  await page.evaluate(() => {
    // What finds the links of a terminal works on a view of it, which looks the same.
    globalThis.terminal = globalThis.terminals.find(
      (terminal) => Object.hasOwn(terminal, '_core') && terminal.element.checkVisibility(),
    );
  });
}

/** Types a character many times, and gives the time until each showed. */
export async function timeEchoes(page) {
  const times = [];
  for (let count = 1; count <= keyCount; count++) {
    const isEchoed = `x{${count}}$`;
    times.push(await timeUntilShown(page, isEchoed, () => page.keyboard.type('x')));
    await delay(30);
  }
  return times;
}

/** Measures from the last key that is pressed until the line of the cursor looks as expected. */
export async function timeUntilShown(page, expected, pressKeys) {
  await page.evaluate((pattern) => {
    const { terminal } = globalThis;
    let pressedAt = 0;
    const noteKey = ({ timeStamp }) => {
      pressedAt = timeStamp;
    };
    addEventListener('keydown', noteKey, { capture: true });
    globalThis.shown = new Promise((resolve) => {
      const listener = terminal.onRender(() => {
        const { active } = terminal.buffer;
        const line = active.getLine(active.baseY + active.cursorY)?.translateToString(true);
        if (!pressedAt || !new RegExp(pattern).test(line)) return;
        listener.dispose();
        removeEventListener('keydown', noteKey, { capture: true });
        resolve(performance.now() - pressedAt);
      });
    });
  }, expected);
  await pressKeys();
  return page.evaluate(() => globalThis.shown);
}
