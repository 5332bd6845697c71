import { setTimeout as delay } from 'node:timers/promises';
import { exposeTerminal, openTerminal, timeEchoes, timeUntilShown } from '../measuredTerminal.mjs';
import {
  connectToPage,
  exposeObjects,
  getNextWindow,
  getNodeMemory,
  startApplication,
} from '../measuredWindow.mjs';
import { median } from '../median.mjs';

export const name = 'Terminals in the window';

const lineCount = 3_000_000;
const rounds = 5;
const openTerminals = 10;

export async function measure() {
  const application = startApplication();
  try {
    const page = await connectToPage(await getNextWindow(application.inDataDir()), 'access.halden.example');
    await page.locator('::-p-text(access.halden.example)').click();
    for (let count = 1; count <= openTerminals; count++) await openTerminal(page);
    await exposeTerminal(page);
    await page.evaluate(countLines);
    // The first flood finds everything cold.
    await compareWithMemory(page);
    const memoryBefore = getNodeMemory(application.id);
    const ratios = [];
    for (let round = 0; round < rounds; round++) ratios.push(await compareWithMemory(page));
    const memoryGrowth = getNodeMemory(application.id) - memoryBefore;

    await page.keyboard.type('yes\n');
    await openTerminal(page);
    await exposeTerminal(page);
    const echoes = await timeEchoes(page);
    await page.locator(`[role=tab]:nth-child(${openTerminals + 1})`).click();
    await exposeTerminal(page);
    const stop = await timeStop(page);
    const read = await timeRead(page);
    return [
      {
        what: 'seq 1 3000000, speed against the emulator fed from memory',
        value: median(ratios),
        unit: '×',
        // The rest is the browser's own work and the reading of frames. A worker that reads the link gained about a
        // tenth, and would cost every message a second hop.
        atLeast: 0.5,
      },
      {
        what: 'memory that five more such floods add to the Node processes',
        value: memoryGrowth,
        unit: 'MB',
        atMost: 50,
      },
      {
        what: 'a typed key while another terminal floods, until it shows',
        value: median(echoes),
        unit: 'ms',
        atMost: 50,
      },
      { what: 'Ctrl+C in a flood, until the prompt shows', value: stop, unit: 'ms', atMost: 200 },
      { what: 'a setting read in the page', value: read, unit: 'ms', atMost: 0.1 },
    ];
  } finally {
    await application.remove();
  }
}

/** Runs in the page: lets a measurement wait for a number of lines, and notes how the output comes in. */
function countLines() {
  const { terminal } = globalThis;
  const write = terminal.write;
  globalThis.chunkSizes = [];
  terminal.write = function (data, callback) {
    globalThis.chunkSizes.push(data.length);
    return write.call(this, data, callback);
  };
  globalThis.waitForLines = (count) =>
    new Promise((resolve) => {
      let left = count;
      const listener = terminal.onLineFeed(() => {
        if (--left > 0) return;
        listener.dispose();
        resolve(performance.now());
      });
    });
}

async function compareWithMemory(page) {
  await page.evaluate((count) => {
    globalThis.chunkSizes.length = 0;
    globalThis.flooded = globalThis.waitForLines(count + 1);
    addEventListener(
      'keydown',
      ({ key, timeStamp }) => {
        if (key === 'Enter') globalThis.startedAt = timeStamp;
      },
      { capture: true },
    );
  }, lineCount);
  await page.keyboard.type(`seq 1 ${lineCount}\n`);
  const fromProcess = await page.evaluate(async () => (await globalThis.flooded) - globalThis.startedAt);
  // The terminal turns its screen reader on again soon after a flood.
  await delay(1000);
  if (!(await page.evaluate(hasLastLines, lineCount))) throw new Error('Lines are missing in the terminal.');

  const fromMemory = await page.evaluate(async (count) => {
    const { terminal } = globalThis;
    terminal.options.screenReaderMode = false;
    const text = Array.from({ length: count }, (_, index) => `${index + 1}\r\n`).join('');
    const chunks = [];
    let rest = text;
    for (const size of [...globalThis.chunkSizes, text.length]) {
      chunks.push(rest.slice(0, size));
      rest = rest.slice(size);
    }
    const done = globalThis.waitForLines(count);
    const start = performance.now();
    for (const chunk of chunks) terminal.write(chunk);
    return (await done) - start;
  }, lineCount);
  return fromMemory / fromProcess;
}

/** Runs in the page: whether the terminal ends with the last thousand lines and the prompt. */
function hasLastLines(count) {
  const { active } = globalThis.terminal.buffer;
  const promptRow = active.baseY + active.cursorY;
  return Array.from({ length: 1000 }, (_, index) => index).every(
    (index) => active.getLine(promptRow - 1 - index).translateToString(true) === `${count - index}`,
  );
}

async function timeStop(page) {
  await delay(300);
  return timeUntilShown(page, '[#$]\\s*$', async () => {
    await page.keyboard.down('Control');
    await page.keyboard.press('c');
    await page.keyboard.up('Control');
  });
}

async function timeRead(page) {
  await exposeObjects(page, 'clients', ['getRuntimeSettings', 'configService']);
  return page.evaluate(() => {
    const [{ configService }] = globalThis.clients;
    const start = performance.now();
    for (let i = 0; i < 1000; i++) configService.get('terminal.fontSize');
    return (performance.now() - start) / 1000;
  });
}
