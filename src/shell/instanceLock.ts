import { createHash } from 'node:crypto';
import { once } from 'node:events';
import { mkdirSync, mkdtempSync, rmSync, symlinkSync, unlinkSync } from 'node:fs';
import net from 'node:net';
import os from 'node:os';
import path from 'node:path';
import { text } from 'node:stream/consumers';
import { isErrnoException } from '#common/error';
import { readLink } from '#src/system/readLink';
import { removeLeftoverDirectory } from '#src/system/removeLeftoverDirectory';
import type { DesktopSession } from './desktopSession';

const answerTimeoutMs = 3000;

/** What a start hands over to the instance that runs already. */
export interface HandedOverStart {
  argv: string[];
  desktopSession: DesktopSession;
}

interface InstanceLockOptions {
  /** The directory that only one instance may use. */
  directory: string;
  start: HandedOverStart;
  onSecondInstance(start: HandedOverStart): void;
  /** True when this instance is about to end: who starts now waits for that, and then takes its place. */
  isEnding(): boolean;
}

const endingAnswer = 'ending';

/**
 * Makes this process the only one on a directory, or hands its start over to the one that is there. The lock is a
 * socket, so it can't outlive its process: what a killed one left behind is taken over.
 */
export async function acquireInstanceLock(options: InstanceLockOptions): Promise<boolean> {
  const directory = path.resolve(options.directory);
  const server = net.createServer({ allowHalfOpen: true }, (socket) => void receive(socket, options));
  // The lock alone keeps no process running.
  server.unref();
  const lock = process.platform === 'win32' ? new PipeLock(directory) : new LinkLock(directory);
  while (!(await lock.take(server))) {
    if (await handOver(lock.address, options.start)) {
      server.close();
      lock.release();
      return false;
    }
    lock.clear();
  }
  return true;
}

interface Lock {
  /** Where the instance that holds the lock listens, if that is known. */
  readonly address: string | undefined;
  /** Listens and takes the lock in one step; false when another instance has it, alive or not. */
  take(server: net.Server): Promise<boolean>;
  /** Removes what an instance that no longer answers left behind. */
  clear(): void;
  /** Removes what this instance made. */
  release(): void;
}

/** A named pipe of Windows, which ends with its process. */
class PipeLock implements Lock {
  readonly address: string;

  constructor(directory: string) {
    const id = createHash('sha256').update(directory.toLowerCase()).digest('hex').slice(0, 32);
    this.address = `\\\\.\\pipe\\${id}`;
  }

  async take(server: net.Server): Promise<boolean> {
    try {
      await listen(server, this.address);
      return true;
    } catch (error) {
      if (isErrnoException(error, 'EADDRINUSE')) return false;
      throw error;
    }
  }

  clear(): void {}

  release(): void {}
}

/**
 * A link in the directory to a socket in a private one of the system's: the path of a socket has to be short, and a
 * link, unlike a socket, can only be made by the first who tries.
 */
class LinkLock implements Lock {
  address: string | undefined;
  readonly #link: string;
  readonly #socket: string;

  constructor(directory: string) {
    mkdirSync(directory, { recursive: true, mode: 0o700 });
    this.#link = path.join(directory, 'instance');
    this.#socket = path.join(mkdtempSync(path.join(os.tmpdir(), 'instance-')), 'socket');
  }

  async take(server: net.Server): Promise<boolean> {
    if (!server.listening) {
      await listen(server, this.#socket);
      process.once('exit', () => this.release());
    }
    try {
      symlinkSync(this.#socket, this.#link);
      return true;
    } catch (error) {
      if (!isErrnoException(error, 'EEXIST')) throw error;
      this.address = readLink(this.#link);
      return false;
    }
  }

  clear(): void {
    // Another start may have taken the lock over meanwhile.
    if (readLink(this.#link) !== this.address) return;
    this.#unlink();
    if (this.address) removeLeftoverDirectory(path.dirname(this.address));
  }

  release(): void {
    if (readLink(this.#link) === this.#socket) this.#unlink();
    rmSync(path.dirname(this.#socket), { recursive: true, force: true });
  }

  #unlink(): void {
    try {
      unlinkSync(this.#link);
    } catch (error) {
      if (!isErrnoException(error, 'ENOENT')) throw error;
    }
  }
}

async function listen(server: net.Server, address: string): Promise<void> {
  server.listen(address);
  await once(server, 'listening');
}

/** True when an instance is there that stays; one that is too busy to answer still holds the lock. */
async function handOver(address: string | undefined, start: HandedOverStart): Promise<boolean> {
  if (address === undefined) return false;
  const socket = net.connect(address);
  try {
    await once(socket, 'connect');
  } catch (error) {
    if (isErrnoException(error, 'ECONNREFUSED') || isErrnoException(error, 'ENOENT')) return false;
    throw error;
  }
  socket.setTimeout(answerTimeoutMs, () => socket.destroy());
  // What answers is not busy, so it may take its time to end.
  socket.once('readable', () => socket.setTimeout(0));
  socket.end(JSON.stringify(start));
  // An instance that ends may cut the connection before anything is read.
  const answer = await text(socket).catch((error) =>
    isErrnoException(error, 'ECONNRESET') ? endingAnswer : '',
  );
  return answer !== endingAnswer;
}

async function receive(
  socket: net.Socket,
  { onSecondInstance, isEnding }: InstanceLockOptions,
): Promise<void> {
  if (isEnding()) {
    // The connection closes with this process.
    socket.on('error', () => {});
    socket.write(endingAnswer);
    return;
  }
  try {
    const start: unknown = JSON.parse(await text(socket));
    if (isHandedOverStart(start)) onSecondInstance(start);
  } catch {
    // A start that broke off in the middle asked for nothing.
  }
  socket.end();
}

function isHandedOverStart(value: unknown): value is HandedOverStart {
  const { argv, desktopSession } = Object(value);
  return Array.isArray(argv) && holdsTexts(argv) && holdsTexts(desktopSession);
}

function holdsTexts(value: unknown): boolean {
  return (
    typeof value === 'object' &&
    value !== null &&
    Object.values(value).every((item) => typeof item === 'string')
  );
}
