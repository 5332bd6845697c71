import { existsSync, mkdtempSync, rmSync, symlinkSync } from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { beforeEach, expect, test, vi } from 'vitest';
import { acquireInstanceLock, type HandedOverStart } from './instanceLock';

let directory: string;
let handedOver: HandedOverStart[];

beforeEach(() => {
  directory = mkdtempSync(path.join(os.tmpdir(), 'lock-'));
  handedOver = [];
  vi.stubEnv('TMPDIR', directory);
  return () => {
    vi.unstubAllEnvs();
    rmSync(directory, { recursive: true });
  };
});

function start(...argv: string[]): Promise<boolean> {
  return acquireInstanceLock({
    directory,
    start: { argv, desktopSession: { DISPLAY: ':1' } },
    onSecondInstance: (second) => handedOver.push(second),
    isEnding: () => false,
  });
}

test('the first start gets the lock, and later ones hand over how they were started', async () => {
  expect(await start('first')).toBe(true);
  expect(await start('second', 'varnek://a b')).toBe(false);
  expect(handedOver).toEqual([{ argv: ['second', 'varnek://a b'], desktopSession: { DISPLAY: ':1' } }]);
});

test('of many starts after a killed instance, one takes its lock over', async () => {
  const killed = mkdtempSync(path.join(directory, 'killed-'));
  symlinkSync(path.join(killed, 'socket'), path.join(directory, 'instance'));
  const starts = await Promise.all(['a', 'b', 'c', 'd', 'e'].map((name) => start(name)));
  expect(starts.filter(Boolean)).toHaveLength(1);
  expect(handedOver).toHaveLength(4);
  expect(existsSync(killed)).toBe(false);
});
