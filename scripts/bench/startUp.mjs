import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { connectToPage, startApplication } from '../measuredApplication.mjs';
import { median } from '../median.mjs';

export const name = 'Start of the application';

const rounds = 5;

export async function measure() {
  const applicationTimes = [];
  const emptyWindowTimes = [];
  for (let round = 0; round < rounds; round++) {
    const { time, browserCommand } = await timeApplication();
    applicationTimes.push(time);
    emptyWindowTimes.push(await timeEmptyWindow(browserCommand));
  }
  const emptyWindow = median(emptyWindowTimes);
  return [
    {
      what: 'until the clusters show, against an empty window of the same browser',
      value: median(applicationTimes) / emptyWindow,
      unit: '×',
      atMost: 2,
    },
  ];
}

async function timeApplication() {
  const { page, startedAt, processId, close } = await startApplication();
  try {
    await page.waitForSelector('::-p-aria(Terminal)');
    return { time: (await getLastPaint(page)) - startedAt, browserCommand: findBrowserCommand(processId) };
  } finally {
    await close();
  }
}

/** Opens the browser as the application does, with its empty start page alone. */
async function timeEmptyWindow([program, ...args]) {
  const profileDir = mkdtempSync(path.join(tmpdir(), 'lumio-bench-'));
  const startedAt = Date.now();
  const browser = spawn(
    program,
    args.map((arg) => (arg.startsWith('--user-data-dir=') ? `--user-data-dir=${profileDir}` : arg)),
    // The last two are the pipe over which the application would drive the browser.
    { stdio: ['ignore', 'ignore', 'ignore', 'pipe', 'pipe'], detached: true },
  );
  try {
    return (await getLastPaint(await connectToPage(profileDir))) - startedAt;
  } finally {
    process.kill(-browser.pid, 'SIGKILL');
    await once(browser, 'exit');
    rmSync(profileDir, { recursive: true, force: true, maxRetries: 5 });
  }
}

/** When the page's largest content was painted, or its first pixel where it has no content. */
function getLastPaint(page) {
  return page.evaluate(
    () =>
      new Promise((resolve) => {
        new PerformanceObserver((list) => {
          const paint = list.getEntries().at(-1);
          resolve(performance.timeOrigin + paint.startTime);
        }).observe({
          type: document.body.textContent.trim() ? 'largest-contentful-paint' : 'paint',
          buffered: true,
        });
      }),
  );
}

function findBrowserCommand(applicationId) {
  for (const id of readdirSync('/proc').filter((entry) => /^\d+$/.test(entry))) {
    const command = readCommand(id);
    if (command.includes('--remote-debugging-pipe') && getParent(id) === applicationId) return command;
  }
  throw new Error('The application has no browser.');
}

function readCommand(id) {
  try {
    return readFileSync(`/proc/${id}/cmdline`, 'utf8').split('\0').filter(Boolean);
  } catch {
    // It has ended meanwhile.
    return [];
  }
}

function getParent(id) {
  return Number(/^PPid:\s+(\d+)/m.exec(readFileSync(`/proc/${id}/status`, 'utf8'))?.[1]);
}
