import { access } from 'node:fs/promises';
import { setTimeout as delay } from 'node:timers/promises';
import { isErrnoException } from '#common/error';

const POLL_MS = 1000;

export async function pathExists(path: string): Promise<boolean> {
  try {
    await access(path);
    return true;
  } catch (error) {
    if (isErrnoException(error, 'ENOENT')) return false;
    throw error;
  }
}

/** Returns once the path exists, or at the signal. */
export async function waitForPath(path: string, signal?: AbortSignal): Promise<void> {
  try {
    do await delay(POLL_MS, undefined, { signal });
    while (!(await pathExists(path)));
  } catch (error) {
    if (!signal?.aborted) throw error;
  }
}
