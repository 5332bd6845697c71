import { mkdirSync, mkdtempSync, rmSync, symlinkSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterAll, expect, test } from 'vitest';
import { resolveAppFile } from './appFiles';

const root = mkdtempSync(path.join(tmpdir(), 'lumio-files-'));
const directory = path.join(root, 'ui');
mkdirSync(path.join(directory, 'assets'), { recursive: true });
writeFileSync(path.join(directory, 'index.html'), 'page');
writeFileSync(path.join(directory, 'assets', 'a b.js'), 'script');
writeFileSync(path.join(root, 'secret'), 'secret');
symlinkSync(path.join(root, 'secret'), path.join(directory, 'link'));
afterAll(() => rmSync(root, { recursive: true }));

test.each([
  ['/', 'index.html'],
  ['/?x=1', 'index.html'],
  ['/assets/a%20b.js', 'assets/a b.js'],
])('serves %s', async (url, file) => {
  await expect(resolveAppFile(directory, url)).resolves.toBe(path.join(directory, file));
});

test.each([
  ['/link', 'Denying request'],
  ['/..%2Fsecret', 'Denying request'],
  ['/missing', 'Failed to resolve path'],
  ['/%ZZ', 'URI malformed'],
])('refuses %s', async (url, message) => {
  await expect(resolveAppFile(directory, url)).rejects.toThrow(message);
});
