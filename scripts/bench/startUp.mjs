import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { readdirSync, readFileSync } from 'node:fs';
import { findBrowser } from '../install.mjs';
import { connectToPage, startApplication, withDataDir } from '../measuredApplication.mjs';
import { median } from '../median.mjs';

export const name = 'Start of the application';

const rounds = 5;

export const measure = () => withDataDir(measureStarts);

async function measureStarts(dataDir) {
  // The very first start also fills the directory.
  await timeApplication(dataDir);
  const applicationTimes = [];
  const emptyWindowTimes = [];
  for (let round = 0; round < rounds; round++) {
    const { time, browserCommand } = await timeApplication(dataDir);
    applicationTimes.push(time);
    emptyWindowTimes.push(await timeEmptyWindow(browserCommand, dataDir));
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

async function timeApplication(dataDir) {
  const { page, startedAt, processId, close } = await startApplication(dataDir);
  try {
    await page.waitForSelector('::-p-aria(Terminal)');
    return { time: (await getLastPaint(page)) - startedAt, browserCommand: findBrowserCommand(processId) };
  } finally {
    await close();
  }
}

/** Opens the browser as the application does, with its empty start page alone. */
async function timeEmptyWindow([, ...args], dataDir) {
  const startedAt = Date.now();
  // The last two are the pipe over which the application would drive the browser.
  const stdio = ['ignore', 'ignore', 'ignore', 'pipe', 'pipe'];
  const browser = spawn(findBrowser(), args, { stdio, detached: true });
  const page = await connectToPage(dataDir);
  const time = (await getLastPaint(page)) - startedAt;
  // A killed browser would be slower the next time.
  await Promise.all([once(browser, 'exit'), page.browser().close()]);
  return time;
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
