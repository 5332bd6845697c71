import { setTimeout as delay } from 'node:timers/promises';
import { execute, say } from './steps.mjs';

const LONGEST_WAIT_MS = 10 * 60 * 1000;
/** When to stop waiting. All calls share it, so that together they wait no longer than ten minutes. */
let deadline;

/**
 * Runs apt-get quietly. While another program holds one of its locks, as the updates of a new computer do, this waits:
 * apt itself would wait only for some of them.
 */
export async function runApt(args) {
  const env = { DEBIAN_FRONTEND: 'noninteractive', LC_ALL: 'C' };
  for (let hasWaited = false; ; hasWaited = true) {
    const result = execute('apt-get', args, { env, stdio: ['ignore', 'pipe', 'pipe'] });
    const [isLocked, holder = 'another program'] =
      /Could not get lock.*?(?:held by (process .*))?$/m.exec(result.stderr) ?? [];
    if (!isLocked) return result;
    deadline ??= Date.now() + LONGEST_WAIT_MS;
    if (Date.now() > deadline) return result;
    if (!hasWaited) say(`apt is in use by ${holder}. Waiting for it, ten minutes at most…`);
    await delay(1000);
  }
}
