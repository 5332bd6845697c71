import { setTimeout as delay } from 'node:timers/promises';
import { isErrnoException } from '#common/error';

const LONGEST_WAIT_MS = 2000;
const PAUSE_MS = 50;

/**
 * Replaces or moves a file. Windows refuses that while another program, such as a virus scanner, has the file open, so
 * there it is tried again for a while.
 */
export async function whenFree(
  change: () => Promise<void>,
  platform: NodeJS.Platform = process.platform,
): Promise<void> {
  const deadline = Date.now() + LONGEST_WAIT_MS;
  while (true) {
    try {
      return await change();
    } catch (error) {
      const isHeld = ['EPERM', 'EACCES', 'EBUSY'].some((code) => isErrnoException(error, code));
      if (platform !== 'win32' || !isHeld || Date.now() > deadline) throw error;
      await delay(PAUSE_MS);
    }
  }
}
