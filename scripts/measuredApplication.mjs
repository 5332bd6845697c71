// The built application with a profile of its own, and a hold on its page: for measurements.
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { setTimeout as delay } from 'node:timers/promises';
import puppeteer from 'puppeteer-core';
import { projectDir } from './steps.mjs';

const startMs = 2000;

/** Lends a directory for the application's data. */
export async function withDataDir(action) {
  const dataDir = mkdtempSync(path.join(tmpdir(), 'lumio-bench-'));
  try {
    return await action(dataDir);
  } finally {
    rmSync(dataDir, { recursive: true, force: true, maxRetries: 5 });
  }
}

export async function startApplication(dataDir) {
  const startedAt = Date.now();
  const application = spawn(process.execPath, [path.join(projectDir, 'build/main.js'), '--lumio-debug'], {
    stdio: 'ignore',
    env: { ...process.env, LUMIO_DATA_DIR: dataDir, LUMIO_DESKTOP_DIALOGS: 'off', SHELL: '/bin/sh' },
  });
  const page = await connectToPage(dataDir);

  async function close() {
    application.kill();
    await once(application, 'exit');
  }
  return { page, startedAt, processId: application.pid, close };
}

/** The page of the window that was started with this directory. */
export async function connectToPage(dataDir) {
  // A start is slower when somebody looks on.
  await delay(startMs);
  const browser = await puppeteer.connect({
    browserURL: `http://127.0.0.1:${await readPort(dataDir)}`,
    defaultViewport: null,
    // Otherwise all output of the terminals would come here as well, and slow them down.
    networkEnabled: false,
  });
  const [page] = await browser.pages();
  return page;
}

async function readPort(dataDir) {
  const file = path.join(dataDir, 'sessionData/DevToolsActivePort');
  while (true) {
    try {
      const [port, address] = readFileSync(file, 'utf8').split('\n');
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

/** Every process of the computer, with its command line in parts and its memory in MB. */
export function listProcesses() {
  const ids = readdirSync('/proc').filter((entry) => /^\d+$/.test(entry));
  return ids.flatMap((id) => {
    try {
      const status = readFileSync(`/proc/${id}/status`, 'utf8');
      const read = (field) => new RegExp(`^${field}:\\s+(\\S+)`, 'm').exec(status)?.[1];
      return {
        id: Number(id),
        parentId: Number(read('PPid')),
        name: read('Name'),
        memory: Number(read('VmRSS') ?? 0) / 1024,
        command: readFileSync(`/proc/${id}/cmdline`, 'utf8').split('\0').filter(Boolean),
      };
    } catch {
      // It has ended meanwhile.
      return [];
    }
  });
}
