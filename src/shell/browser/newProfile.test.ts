import { mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { prepareNewProfile } from './newProfile';

test('only a new profile gets initial settings', () => {
  const directory = mkdtempSync(path.join(os.tmpdir(), 'profiles-'));
  onTestFinished(() => rmSync(directory, { recursive: true }));
  const profileDir = path.join(directory, 'snap', 'profile');
  const localState = path.join(profileDir, 'Local State');
  prepareNewProfile(profileDir, 'darwin');
  expect(readdirSync(profileDir)).toEqual(['First Run', 'Local State']);
  expect(JSON.parse(readFileSync(localState, 'utf8'))).toEqual({ browser: { confirm_to_quit: false } });

  writeFileSync(localState, "the browser's own");
  rmSync(path.join(profileDir, 'First Run'));
  prepareNewProfile(profileDir, 'darwin');
  expect(readFileSync(localState, 'utf8')).toBe("the browser's own");
  expect(() => prepareNewProfile(path.join(localState, 'unwritable'), 'linux')).not.toThrow();
});
