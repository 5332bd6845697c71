import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { findBrowser } from '../install.mjs';
import { connectToPage, listProcesses, startApplication, withDataDir } from '../measuredApplication.mjs';
import { median } from '../median.mjs';

export const name = 'Start of the application';

const rounds = 9;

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
  const browser = listProcesses().find(
    ({ parentId, command }) => parentId === applicationId && command.includes('--remote-debugging-pipe'),
  );
  if (!browser) throw new Error('The application has no browser.');
  return browser.command;
}
