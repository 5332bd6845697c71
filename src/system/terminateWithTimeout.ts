import type { ChildProcess } from 'node:child_process';
import { Logger } from '#common/logger';
import { settlesWithin } from './settlesWithin';

const logger = new Logger('terminateWithTimeout');

/** Asks a child to end and waits until it has; one that takes too long is killed. */
export async function terminateWithTimeout(
  child: ChildProcess,
  timeoutMs = 5000,
  gracefullyStop: (child: ChildProcess) => void = (process) => process.kill('SIGTERM'),
): Promise<void> {
  const { spawnfile } = child;
  if (!isRunning(child)) {
    logger.info(`Process ${spawnfile} is not running. Nothing to kill.`);
    return;
  }

  const exited = new Promise((resolve) => child.once('exit', resolve));
  gracefullyStop(child);
  if (await settlesWithin(exited, timeoutMs)) return;

  logger.error(`Process ${spawnfile} did not exit within ${timeoutMs / 1000} seconds. Sending SIGKILL.`);
  if (!child.kill('SIGKILL')) throw new Error(`Sending SIGKILL to ${spawnfile} has failed`);
  await exited;
}

/** A child that could not be started has no process id. */
function isRunning({ pid, exitCode, signalCode }: ChildProcess): boolean {
  return pid !== undefined && exitCode === null && signalCode === null;
}
