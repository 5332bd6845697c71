import { readSync } from 'node:fs';
import type { IPty } from '@lydell/node-pty';
import { isUnixPty } from './unixPty';

/**
 * Hands over what a process had written just before it ended. Node takes the end of the process for the end of its
 * output and leaves up to 12 KB in the pseudo-terminal.
 */
export function onRestOfOutput(pty: IPty, listener: (data: string) => void): void {
  if (!isUnixPty(pty)) return;
  pty.on('end', () => {
    const rest = readUntilEnd(pty.fd);
    if (rest.length > 0) listener(rest.toString());
  });
}

function readUntilEnd(fd: number): Buffer {
  const chunks: Buffer[] = [];
  for (;;) {
    const buffer = Buffer.alloc(4096);
    try {
      const length = readSync(fd, buffer);
      if (length === 0) break;
      chunks.push(buffer.subarray(0, length));
    } catch {
      // This is how Linux reports the end.
      break;
    }
  }
  return Buffer.concat(chunks);
}
