// The built application with a profile of its own, and a hold on its page: for measurements.
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { setTimeout as delay } from 'node:timers/promises';
import puppeteer from 'puppeteer-core';
import { projectDir } from './steps.mjs';

const startMs = 2000;

/** Starts the application; `close` ends it and removes its data. */
export async function startApplication() {
  const dataDir = mkdtempSync(path.join(tmpdir(), 'lumio-bench-'));
  const startedAt = Date.now();
  const application = spawn(process.execPath, [path.join(projectDir, 'build/main.js'), '--lumio-debug'], {
    stdio: 'ignore',
    env: { ...process.env, LUMIO_DATA_DIR: dataDir, LUMIO_DESKTOP_DIALOGS: 'off', SHELL: '/bin/sh' },
  });
  const page = await connectToPage(path.join(dataDir, 'sessionData'));

  async function close() {
    application.kill();
    await once(application, 'exit');
    rmSync(dataDir, { recursive: true, force: true });
  }
  return { page, startedAt, processId: application.pid, close };
}

/** The page of a browser that was started with a debugging port on this profile. */
export async function connectToPage(profileDir) {
  // A start is slower when somebody looks on.
  await delay(startMs);
  const browser = await puppeteer.connect({
    browserURL: `http://127.0.0.1:${await readPort(profileDir)}`,
    defaultViewport: null,
    // Otherwise all output of the terminals would come here as well, and slow them down.
    networkEnabled: false,
  });
  const [page] = await browser.pages();
  return page;
}

async function readPort(profileDir) {
  while (true) {
    try {
      const [port, address] = readFileSync(path.join(profileDir, 'DevToolsActivePort'), 'utf8').split('\n');
      if (address) return port;
    } catch {
      // The browser writes the file when it listens.
    }
    await delay(10);
  }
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
