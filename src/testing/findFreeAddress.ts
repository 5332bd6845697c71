import { once } from 'node:events';
import { createServer } from 'node:net';

/** An address of this computer at which nobody listens yet, for a server that has to know it beforehand. */
export async function findFreeAddress(): Promise<string> {
  const server = createServer().listen(0, '127.0.0.1');
  await once(server, 'listening');
  const address = server.address();
  server.close();
  if (typeof address !== 'object' || !address) throw new Error('The server has no port.');
  return `http://127.0.0.1:${address.port}`;
}
