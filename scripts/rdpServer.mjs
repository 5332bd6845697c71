// A real RDP server, which shares a display. It is a part of FreeRDP and serves tests and measurements alone.
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { connect } from 'node:net';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { setTimeout as sleep } from 'node:timers/promises';
import { findProgram, StepFailure } from './steps.mjs';

/** Newer releases of Debian call it by the other name. */
export function findRdpServer() {
  return findProgram(['freerdp-shadow-cli', 'freerdp-shadow-cli3']);
}

/** Shares a display with everybody on this computer until `end` is called. */
export async function startRdpServer(display) {
  const home = mkdtempSync(path.join(tmpdir(), 'lumio-rdp-'));
  // The server takes no port above 32767.
  const port = 20_000 + Math.floor(Math.random() * 12_000);
  const server = spawn(
    findRdpServer(),
    ['/bind-address:127.0.0.1', `/port:${port}`, '/sec:tls', '-auth'],
    // It keeps a certificate in the home directory.
    { env: { ...process.env, DISPLAY: display, HOME: home }, stdio: 'ignore' },
  );
  const exited = once(server, 'exit');
  await Promise.race([
    whenListening(port),
    exited.then(() => {
      throw new StepFailure('The RDP server could not be started.');
    }),
  ]);
  return {
    port,
    async end() {
      server.kill();
      await exited;
      rmSync(home, { recursive: true });
    },
  };
}

async function whenListening(port) {
  for (;;) {
    const socket = connect(port, '127.0.0.1');
    try {
      await once(socket, 'connect');
      return;
    } catch {
      await sleep(50);
    } finally {
      socket.destroy();
    }
  }
}
