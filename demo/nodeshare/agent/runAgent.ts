import { randomUUID } from 'node:crypto';
import { writeFile } from 'node:fs/promises';
import os from 'node:os';
import { setTimeout as sleep } from 'node:timers/promises';
import { getErrorMessage } from '#common/error';
import { askDaemon } from '../../control/controlClient';
import { makePrivateDirectory } from '../../files';
import type { AgentTrouble } from '../agentTrouble';
import { readJoinToken } from '../joinToken';
import { nodeNameFileIn, readNodeName } from '../nodeName';
import type { AgentConfig } from './agentConfig';

const retryMs = 1000;

/** Keeps this computer in its cluster until the process is ended. */
export async function runAgent(config: AgentConfig, version: string): Promise<void> {
  const { zeqHome } = readJoinToken(config.token);
  // A closed output doesn't end the agent: if the application has died, its cleanup daemon has to do that.
  process.stderr.on('error', () => {});
  say('info', `Varnek agent v${version} starts on ${os.hostname()}.`);
  for (;;) {
    try {
      say('info', `Joining the cluster behind ${config.proxy}.`);
      const { cluster, name, trouble } = await join(config, zeqHome);
      if (trouble && !(await playTrouble(trouble))) return;
      say('info', `${os.hostname()} is a server of ${cluster} now.`);
      await askDaemon({ kind: 'serveComputer', ...describeComputer(config), name }, zeqHome);
      say('warn', 'The cluster has closed the connection.');
    } catch (error) {
      say('error', getErrorMessage(error));
    }
    await sleep(retryMs);
  }
}

/** A computer that has joined before needs no valid token. */
async function join({ dataDir, proxy, token }: AgentConfig, zeqHome: string) {
  const oldName = await readNodeName(dataDir);
  const admission = await askDaemon(
    { kind: 'admitAgent', proxy, token: oldName ? undefined : token },
    zeqHome,
  );
  const name = oldName ?? randomUUID();
  await makePrivateDirectory(dataDir);
  await writeFile(nodeNameFileIn(dataDir), name, { mode: 0o600 });
  return { ...admission, name };
}

function describeComputer({ proxy, labels }: AgentConfig) {
  return {
    proxy,
    hostname: os.hostname(),
    labels: labels.split(',').map((label) => {
      const [name = '', ...value] = label.split('=');
      return { name, value: value.join('=') };
    }),
  };
}

/** Simulates the trouble ordered with `zeq demo agent`, and returns whether the agent can continue. */
async function playTrouble(trouble: AgentTrouble): Promise<boolean> {
  switch (trouble) {
    case 'never-joins':
      say('warn', 'The cluster does not answer.');
      await new Promise((resolve) => setTimeout(resolve, 2 ** 31 - 1));
      return false;
    case 'exits':
      for (let attempt = 1; attempt <= 12; attempt++) say('error', `Attempt ${attempt}: no disk space left.`);
      process.exitCode = 3;
      return false;
    case 'ignores-sigterm':
      process.on('SIGTERM', () => say('warn', 'The agent was asked to end, and stays.'));
      return true;
    default:
      return true;
  }
}

const colors = { info: 36, warn: 33, error: 31 };

function say(level: keyof typeof colors, message: string): void {
  const time = new Date().toISOString();
  console.error(`${time} \u001b[${colors[level]}m${level.toUpperCase()}\u001b[0m ${message}`);
}
