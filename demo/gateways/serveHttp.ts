import { createServer, type RequestListener } from 'node:http';
import type { Socket } from 'node:net';

/** Speaks HTTP on connections that were accepted elsewhere. */
export function serveHttp(answer: RequestListener): (connection: Socket) => void {
  const server = createServer(answer);
  return (connection) => server.emit('connection', connection);
}

/** For programs that may not go on: after a connection that only ends they would try again for a long time. */
export const refuseHttp = serveHttp((_request, response) => {
  response.writeHead(401, { Connection: 'close' }).end('You may not go on. Varnek Lumio knows why.\n');
});
