import { mkdir, readFile, rm } from 'node:fs/promises';
import path from 'node:path';
import { isErrnoException } from '#common/error';
import { replaceFile } from '#src/system/replaceFile';

/**
 * Keeps the browser from offering to save the passwords that users type into the page, and removes those that it has
 * saved before. No flag does that, only the preferences in the profile, which the browser must not be using yet.
 */
export async function turnOffPasswordManager(profileDir: string): Promise<void> {
  const directory = path.join(profileDir, 'Default');
  const file = path.join(directory, 'Preferences');
  try {
    const preferences = JSON.parse(await readFile(file, 'utf8').catch(takeEmptyRecord));
    if (preferences.credentials_enable_service === false) return;
    await mkdir(directory, { recursive: true, mode: 0o700 });
    for (const name of ['Login Data', 'Login Data-journal'])
      await rm(path.join(directory, name), { force: true });
    const changed = { ...preferences, credentials_enable_service: false };
    await replaceFile(file, JSON.stringify(changed), { mode: 0o600 });
  } catch {
    // The browser replaces damaged preferences, and reports a profile that can't be written more clearly.
  }
}

function takeEmptyRecord(error: unknown): string {
  if (isErrnoException(error, 'ENOENT')) return '{}';
  throw error;
}
