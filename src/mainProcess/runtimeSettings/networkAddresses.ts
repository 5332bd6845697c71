import { rmSync } from 'node:fs';
import { mkdtemp } from 'node:fs/promises';
import os from 'node:os';
import path from 'node:path';
import type { RuntimeHost } from './runtimeHost';

/** For development: makes the processes talk over TCP with mutual TLS, as on Windows, on every platform. */
const TCP_ENV_VAR = 'LUMIO_TCP';

const ANY_LOCAL_PORT = 'tcp://localhost:0';

export type RequestedAddresses = { zeq: string; shared: string; zeqdEvents: string };

/** Where the daemon, the pty host and the callback server shall listen. */
export async function requestGrpcServerAddresses({
  platform,
  env,
  app,
}: Pick<RuntimeHost, 'platform' | 'env' | 'app'>): Promise<RequestedAddresses> {
  if (platform === 'win32' || env[TCP_ENV_VAR]) {
    return { zeq: ANY_LOCAL_PORT, shared: ANY_LOCAL_PORT, zeqdEvents: ANY_LOCAL_PORT };
  }
  const socketsDir = await getUnixUserTempDir(app.name);
  return {
    zeq: getUnixSocketPath(socketsDir, 'zeq.sock'),
    shared: getUnixSocketPath(socketsDir, 'shared.sock'),
    zeqdEvents: getUnixSocketPath(socketsDir, 'zeqde.sock'),
  };
}

/**
 * Makes a new directory that only its owner can enter: that is all that guards the sockets in it. It goes with this
 * process.
 */
async function getUnixUserTempDir(appName: string): Promise<string> {
  const directory = await mkdtemp(path.resolve(os.tmpdir(), `${appName}-`));
  process.once('exit', () => rmSync(directory, { recursive: true, force: true }));
  return directory;
}

function getUnixSocketPath(directory: string, socketName: string): string {
  return `unix://${path.join(directory, socketName)}`;
}
