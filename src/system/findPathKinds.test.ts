import { mkdirSync, mkdtempSync, rmSync, symlinkSync, writeFileSync } from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { findPathKinds } from './findPathKinds';

test('finds directories and files, also behind links, and with any name', async () => {
  const directory = mkdtempSync(path.join(os.tmpdir(), 'lumio-kinds-'));
  onTestFinished(() => rmSync(directory, { recursive: true }));
  const inDirectory = (name: string) => path.join(directory, name);
  mkdirSync(inDirectory('-d $HOME\n"'));
  writeFileSync(inDirectory('file'), '');
  for (const target of ['-d $HOME\n"', 'file', 'gone']) symlinkSync(target, inDirectory(`to ${target}`));
  const names = ['gone', '-d $HOME\n"', 'file', 'to gone', 'to -d $HOME\n"', 'to file'];
  const kinds = ['missing', 'directory', 'file', 'missing', 'directory', 'file'];
  expect(await findPathKinds(names.map(inDirectory))).toEqual(kinds);
});
