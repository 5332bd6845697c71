import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { connect } from 'node:net';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { setTimeout as delay } from 'node:timers/promises';
import { findRdpServer } from '../scripts/install.mjs';

/** Shares a display through a real RDP server that needs no login, until `stop` is called. */
export async function startRdpServer(display: string) {
  const program = findRdpServer();
  if (!program) throw new Error('This computer has no RDP server.');
  const home = mkdtempSync(path.join(tmpdir(), 'lumio-rdp-'));
  // The server accepts no port above 32767.
  const port = 20_000 + Math.floor(Math.random() * 12_000);
  const server = spawn(
    program,
    ['/bind-address:127.0.0.1', `/port:${port}`, '/sec:tls', '-auth'],
    // The server keeps a certificate in the home directory.
    { env: { ...process.env, DISPLAY: display, HOME: home }, stdio: 'ignore' },
  );
  const exited = once(server, 'exit');
  await Promise.race([
    whenListening(port),
    exited.then(() => {
      throw new Error('The RDP server could not be started.');
    }),
  ]);
  return {
    port,
    async stop() {
      server.kill();
      await exited;
      rmSync(home, { recursive: true });
    },
  };
}

async function whenListening(port: number): Promise<void> {
  for (;;) {
    const socket = connect(port, '127.0.0.1');
    try {
      await once(socket, 'connect');
      return;
    } catch {
      await delay(50);
    } finally {
      socket.destroy();
    }
  }
}
