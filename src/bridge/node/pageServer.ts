import { timingSafeEqual } from 'node:crypto';
import { createServer, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { Duplex } from 'node:stream';
import { type WebSocket, WebSocketServer } from 'ws';
import { Logger } from '#common/logger';
import { limitReports } from '#src/system/limitReports';

type PageServerOptions = {
  /** The port of the last start: the page's own storage belongs to its origin. Another one is taken when it is busy. */
  preferredPort?: number;
  /** Known to the window's page alone. */
  secret: string;
  answerRequest(request: IncomingMessage, response: ServerResponse): void;
  /** Takes a page's connection. */
  connectPage(socket: WebSocket): void;
};

export type PageServer = {
  port: number;
  origin: string;
  close(): void;
};

/**
 * Serves the window's page on the loopback and takes the one connection that each page load opens. Whoever gets that
 * connection can start programs, so it is refused without the secret, from another origin and under another name.
 */
export async function startPageServer(options: PageServerOptions): Promise<PageServer> {
  const logger = new Logger('PageServer');
  const reportRefusal = limitReports((text) => logger.warn(text));
  const server = createServer((request, response) => {
    if (request.headers.host === hostOf(server)) return options.answerRequest(request, response);
    response.writeHead(403).end();
  });
  // Nobody but the window's own page gets this far, and what it sends can be of any size: pasted text, for one.
  const sockets = new WebSocketServer({
    noServer: true,
    perMessageDeflate: false,
    maxPayload: 0,
  });

  server.on('upgrade', (request: IncomingMessage, socket: Duplex, head: Buffer) => {
    // From here on nobody else listens: a connection that breaks off would end the application.
    socket.on('error', () => socket.destroy());
    const host = hostOf(server);
    const { headers } = request;
    if (
      headers.host !== host ||
      headers.origin !== `http://${host}` ||
      !isSecret(headers['sec-websocket-protocol'], options.secret)
    ) {
      const origin = headers.origin?.slice(0, 200);
      reportRefusal(`Refused a connection that does not come from the window, but from ${origin}`);
      // Nobody reads what a stranger still sends, which would otherwise keep the socket open for ever.
      socket.end('HTTP/1.1 403 Forbidden\r\n\r\n', () => socket.destroy());
      return;
    }
    sockets.handleUpgrade(request, socket, head, (page) => {
      page.on('error', (error) => logger.error("The page's connection has failed", error));
      options.connectPage(page);
    });
  });

  await listen(server, options.preferredPort);
  return {
    port: (server.address() as AddressInfo).port,
    origin: `http://${hostOf(server)}`,
    close() {
      for (const socket of sockets.clients) socket.terminate();
      server.close();
      server.closeAllConnections();
    },
  };
}

function hostOf(server: Server): string {
  return `127.0.0.1:${(server.address() as AddressInfo).port}`;
}

function isSecret(value: string | undefined, secret: string): boolean {
  const given = Buffer.from(value ?? '');
  const expected = Buffer.from(secret);
  return given.length === expected.length && timingSafeEqual(given, expected);
}

async function listen(server: Server, preferredPort = 0): Promise<void> {
  try {
    await listenOn(server, preferredPort);
  } catch (error) {
    if (preferredPort === 0) throw error;
    await listenOn(server, 0);
  }
}

function listenOn(server: Server, port: number): Promise<void> {
  return new Promise((resolve, reject) => {
    server.once('error', reject);
    server.listen(port, '127.0.0.1', () => {
      server.off('error', reject);
      resolve();
    });
  });
}
