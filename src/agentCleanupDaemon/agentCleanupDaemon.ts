import { readCleanupArguments } from './cleanupArguments';
import { CleanupLog } from './cleanupLog';
import { isRunning, terminateAgent } from './terminateAgent';

/**
 * Watches beside an agent of Nodeshare, and stops it when the application is gone without having done so. The end of
 * the message channel tells, for it comes with every kind of death. As the last one standing this program imports
 * nothing from the application.
 */
const PARENT_IS_GONE = 41;
const AGENT_IS_GONE = 42;

const { agent, parent, cluster, logsDir, gracePeriodMs } = readCleanupArguments(process.argv.slice(2));
if (!process.send) {
  throw new Error('The agent cleanup daemon must be spawned by a parent that establishes a message channel');
}

// This program writes where the application does, and goes on when nobody reads that any more.
process.stdout.on('error', () => {});
process.stderr.on('error', () => {});
const log = new CleanupLog(logsDir, { parent, agent, self: process.pid, cluster });

let termination: Promise<void> | undefined;
const terminate = () => {
  termination ??= terminateAgent(agent, gracePeriodMs, log);
  return termination;
};
const handleDisconnect = () => {
  log.info('Disconnected from the parent.');
  void terminate();
};
process.once('disconnect', handleDisconnect);
process.send({}, undefined, undefined, () => {});
log.info('Spawned and ready.');

// A parent that died before the channel was watched has left this process to another one.
if (!process.connected || process.ppid !== parent) {
  log.error('The parent got terminated during setup.');
  await terminate();
  process.exit(PARENT_IS_GONE);
}
if (!isRunning(agent)) {
  log.error('The agent got terminated during setup, exiting.');
  process.off('disconnect', handleDisconnect);
  process.exit(AGENT_IS_GONE);
}
