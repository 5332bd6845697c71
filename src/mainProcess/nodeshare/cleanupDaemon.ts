import { type ChildProcess, fork } from 'node:child_process';
import type { Logger } from '#common/logger';
import { terminateWithTimeout } from '#src/system/terminateWithTimeout';

type SupervisionOptions = {
  rootClusterUri: string;
  agentCleanupDaemonPath: string;
  logsDir: string;
  logger: Logger;
};

/** Starts a process that stops the agent when the application dies. The agent doesn't outlive that process either. */
export function setupCleanupDaemon(
  agent: ChildProcess,
  { rootClusterUri, agentCleanupDaemonPath, logsDir, logger }: SupervisionOptions,
): void {
  const stop = (child: ChildProcess) => {
    terminateWithTimeout(child).catch((error) => logger.error(error));
  };
  const terminateAgent = (reason: string) => {
    logger.error(`Cleanup daemon for ${rootClusterUri} ${reason}. Terminating agent.`);
    stop(agent);
  };

  const args = [agent.pid, process.pid, rootClusterUri, logsDir].map(String);
  // Detached, because Ctrl+C ends all processes of a terminal, and the cleanup daemon has to outlive the application.
  const daemon = fork(agentCleanupDaemonPath, args, { detached: true });
  let hasStarted = false;
  daemon.once('spawn', () => {
    hasStarted = true;
  });
  daemon.on('error', (error) => {
    if (hasStarted) logger.error(error);
    else terminateAgent('has failed to start');
  });
  const handleExit = () => terminateAgent('terminated before agent');
  daemon.once('exit', handleExit);
  agent.once('exit', () => {
    daemon.off('exit', handleExit);
    stop(daemon);
  });
}
