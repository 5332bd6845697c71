import { setTimeout as sleep } from 'node:timers/promises';
import type { CleanupLog } from './cleanupLog';

const LOOK_EVERY_MS = 50;

/** Asks the agent to end, and kills it if it still runs after the grace period. */
export async function terminateAgent(agent: number, gracePeriodMs: number, log: CleanupLog): Promise<void> {
  log.info('Sending SIGTERM to the agent.');
  if (!send('SIGTERM', agent, log)) return;
  const deadline = Date.now() + gracePeriodMs;
  while (isRunning(agent) && Date.now() < deadline) await sleep(LOOK_EVERY_MS);
  if (!isRunning(agent)) {
    log.info('The agent was gracefully terminated with SIGTERM.');
    return;
  }
  log.info('Sending SIGKILL to the agent.');
  send('SIGKILL', agent, log);
}

export function isRunning(pid: number): boolean {
  return signal(pid, 0);
}

function send(name: NodeJS.Signals, pid: number, log: CleanupLog): boolean {
  const isThere = signal(pid, name);
  if (!isThere) log.error('No agent process found.');
  return isThere;
}

/** Sends a signal, or none if `name` is 0. Returns whether the process exists. */
function signal(pid: number, name: NodeJS.Signals | 0): boolean {
  try {
    return process.kill(pid, name);
  } catch (error) {
    if (error instanceof Error && 'code' in error && error.code === 'ESRCH') return false;
    throw error;
  }
}
