import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { expect, onTestFinished, test, vi } from 'vitest';
import { runDesktopDialog } from './desktopDialog';

test.each([
  ['zenity', 'echo "/home/Jürgen/a b"', { type: 'answered', text: '/home/Jürgen/a b' }],
  ['zenity', 'exit $ZENITY_CANCEL', { type: 'dismissed' }],
  ['zenity', 'exit 1', { type: 'unavailable' }],
  ['kdialog', 'exit 1', { type: 'dismissed' }],
  ['kdialog', 'kill -ABRT $$', { type: 'unavailable' }],
])('a dialog of %s that ends with "%s" is %j', async (tool, script, answer) => {
  const directory = mkdtempSync(path.join(os.tmpdir(), 'dialog-'));
  onTestFinished(() => {
    vi.unstubAllEnvs();
    rmSync(directory, { recursive: true });
  });
  writeFileSync(path.join(directory, tool), `#!/bin/sh\n${script}\n`, { mode: 0o755 });
  vi.stubEnv('PATH', directory);
  vi.stubEnv('DISPLAY', ':1');
  vi.stubEnv('LUMIO_DESKTOP_DIALOGS', '');
  expect(await runDesktopDialog(() => ({ args: [] }))).toEqual(answer);
});
