import { createServer, type RequestListener } from 'node:http';
import type { Socket } from 'node:net';

/** Speaks HTTP on connections that were accepted elsewhere. */
export function serveHttp(answer: RequestListener): (connection: Socket) => void {
  const server = createServer(answer);
  return (connection) => server.emit('connection', connection);
}
