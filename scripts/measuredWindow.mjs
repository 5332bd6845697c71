// Windows as the application opens them, and a hold on their pages: for measurements.
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { setTimeout as delay } from 'node:timers/promises';
import puppeteer from 'puppeteer-core';
import { runnerImport } from 'vite';
import { WebSocket } from 'ws';
import { findBrowser } from './install.mjs';
import { projectDir } from './steps.mjs';

export const { startApplication, getNextWindow } = await load('e2e/startApplication.ts');
const { listProcesses } = await load('src/testing/listProcesses.ts');
const { getBrowserArguments } = await load('src/shell/browser.ts');

async function load(file) {
  const config = { configFile: false, logLevel: 'error', resolve: { tsconfigPaths: true } };
  return (await runnerImport(path.join(projectDir, file), config)).module;
}

/** Lends a directory for the data of several starts. */
export async function withDataDir(action) {
  const dataDir = mkdtempSync(path.join(tmpdir(), 'lumio-bench-'));
  try {
    return await action(dataDir);
  } finally {
    rmSync(dataDir, { recursive: true, force: true, maxRetries: 5 });
  }
}

/** Lends the page of an application that shows the resources of a cluster. */
export const withClusterPage = (action) =>
  withDataDir(async (dataDir) => {
    const application = startApplication({ dataDir });
    try {
      const page = await connectToPage(await getNextWindow(dataDir), 'access.halden.example');
      await page.locator('::-p-text(access.halden.example)').click();
      await page.waitForSelector('::-p-text(airflow)');
      return await action(page);
    } finally {
      await application.quit();
    }
  });

/**
 * Opens the browser with the application's own arguments, on a page or empty. Gives the time until the page began to
 * load, and from there until it showed the text.
 */
export async function timeWindow(dataDir, { address, text = '' } = {}) {
  const args = getBrowserArguments({
    appName: 'Varnek Lumio',
    profileDir: path.join(dataDir, 'sessionData'),
    backgroundColor: '#F1F2F4',
    bounds: { width: 1280, height: 720 },
    debuggingPort: true,
    isRoot: process.getuid?.() === 0,
  }).map((arg) => (address && arg.startsWith('--app=') ? `--app=${address}` : arg));
  const startedAt = Date.now();
  // The last two are the pipe over which the application would drive the browser.
  const stdio = ['ignore', 'ignore', 'ignore', 'pipe', 'pipe'];
  const browser = spawn(findBrowser(), args, { stdio, detached: true });
  const page = await connectToPage(await getNextWindow(dataDir), text);
  const loadedFrom = await page.evaluate(() => performance.timeOrigin);
  const drawing = (await getLastPaint(page)) - loadedFrom;
  // A killed browser would be slower the next time.
  await Promise.all([once(browser, 'exit'), page.browser().close()]);
  return { opening: loadedFrom - startedAt, drawing };
}

/** The page of a window, once it shows a text. */
export async function connectToPage(window, text) {
  await waitForText(window, text);
  const browser = await puppeteer.connect({
    browserURL: window,
    defaultViewport: null,
    // Otherwise all output of the terminals would come here as well, and slow them down.
    networkEnabled: false,
  });
  const [page] = await browser.pages();
  return page;
}

/** A start is slower when somebody looks on, so this asks the page a single question and switches nothing on. */
async function waitForText(window, text) {
  const target = await findPage(window, text ? 'http:' : 'data:');
  const socket = new WebSocket(target.webSocketDebuggerUrl);
  await once(socket, 'open');
  const expression = `new Promise((resolve) => {
    const look = () => requestAnimationFrame(document.body?.textContent.includes(${JSON.stringify(text)}) ? resolve : look);
    look();
  })`;
  const params = { expression, awaitPromise: true };
  socket.send(JSON.stringify({ id: 1, method: 'Runtime.evaluate', params }));
  await once(socket, 'message');
  socket.close();
}

async function findPage(window, protocol) {
  while (true) {
    const targets = await (await fetch(`${window}/json/list`)).json();
    const page = targets.find(({ type, url }) => type === 'page' && url.startsWith(protocol));
    if (page) return page;
    await delay(10);
  }
}

/** When the page's largest content was painted, or its first pixel where it has no content. */
export function getLastPaint(page) {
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

/** How long the processor works for the page's scripts and pictures meanwhile, in milliseconds. */
export async function measureWork(page, action) {
  const session = await page.createCDPSession();
  await session.send('Performance.enable', { timeDomain: 'threadTicks' });
  const getWork = async () => {
    const { metrics } = await session.send('Performance.getMetrics');
    return metrics.find(({ name }) => name === 'TaskDuration').value * 1000;
  };
  const before = await getWork();
  await action();
  return (await getWork()) - before;
}

/**
 * Gives the page's script the objects that have these members, under a global name: the application itself leaves
 * nothing in the global scope.
 */
export async function exposeObjects(page, globalName, members) {
  const session = await page.createCDPSession();
  const { result: prototype } = await session.send('Runtime.evaluate', { expression: 'Object.prototype' });
  const { objects } = await session.send('Runtime.queryObjects', { prototypeObjectId: prototype.objectId });
  await session.send('Runtime.callFunctionOn', {
    objectId: objects.objectId,
    functionDeclaration: `function (name, members) {
      globalThis[name] = this.filter((object) => {
        try {
          return members.every((member) => member in object) && !Object.hasOwn(object, 'constructor');
        } catch {
          return false;
        }
      });
    }`,
    arguments: [{ value: globalName }, { value: members }],
  });
  await session.detach();
}

/**
 * Runs in the page before its own scripts: React tells its developer tools of each drawing. Counts the views that were
 * drawn, by the URI of the cluster that is the key of an element above them, or by "window".
 */
export function watchDrawing() {
  const wasDrawn = 1;
  globalThis.drawnViews = new Map();

  function visit(fiber, above) {
    const last = fiber.alternate;
    const place = fiber.key?.startsWith('/clusters/') ? fiber.key : above;
    if (typeof fiber.type === 'function' && (!last || fiber.flags & wasDrawn)) {
      globalThis.drawnViews.set(place, (globalThis.drawnViews.get(place) ?? 0) + 1);
    }
    // React keeps the very same children where there was nothing to do.
    if (fiber.child === last?.child) return;
    for (let child = fiber.child; child; child = child.sibling) visit(child, place);
  }
  globalThis.__REACT_DEVTOOLS_GLOBAL_HOOK__ = {
    supportsFiber: true,
    inject: () => 1,
    onCommitFiberRoot: (_, { current }) => visit(current, 'window'),
    onCommitFiberUnmount() {},
  };
}

/** The memory of the main process and of its children that run in Node, in MB. */
export function getNodeMemory(applicationId) {
  return listProcesses()
    .filter(({ id, parent, command }) => /^\S*\bnode /.test(command) && [id, parent].includes(applicationId))
    .reduce((sum, { memoryKB }) => sum + memoryKB / 1024, 0);
}
