import { once } from 'node:events';
import net from 'node:net';
import type { ConnectionInjector, Server, ServerCredentials } from '@grpc/grpc-js';
import { CommandError } from '../commands/command';
import type { Link } from './link';

/**
 * Listens on "unix://<path>" or "tcp://<host>:<port>" and hands each connection to the gRPC server. A connection
 * waits until the link has its credentials, so that the daemon can tell its port before its clients exist.
 */
export async function listen(address: string, server: Server, link: Link): Promise<net.Server> {
  const injectors = new WeakMap<ServerCredentials, ConnectionInjector>();
  const listener = net.createServer({ pauseOnConnect: true }, async (socket) => {
    socket.on('error', () => socket.destroy());
    try {
      const credentials = await link.serverCredentials();
      const injector = injectors.get(credentials) ?? server.createConnectionInjector(credentials);
      injectors.set(credentials, injector);
      injector.injectConnection(socket);
      socket.resume();
    } catch (error) {
      console.error('Refused a connection:', error);
      socket.destroy();
    }
  });
  listener.listen(parseAddress(address));
  await once(listener, 'listening');
  return listener;
}

export function usesUnixSocket(address: string): boolean {
  return address.startsWith('unix:');
}

function parseAddress(address: string): net.ListenOptions {
  if (usesUnixSocket(address)) return { path: address.replace(/^unix:(\/\/)?/, '') };

  const url = URL.canParse(address) ? new URL(address) : undefined;
  if (url?.protocol !== 'tcp:')
    throw new CommandError(`--addr has to be unix://<path> or tcp://<host>:<port>.`);
  return { host: url.hostname, port: Number(url.port) };
}

/** The port that the system chose; 0 for a Unix socket. */
export function portOf(listener: net.Server): number {
  const address = listener.address();
  return typeof address === 'object' && address ? address.port : 0;
}
