import { spawn } from 'node:child_process';
import { randomUUID } from 'node:crypto';

const SHELL_TIMEOUT_MS = 10_000;

export class ResolveShellEnvTimeoutError extends Error {
  override readonly name = 'ResolveShellEnvTimeoutError';

  constructor(shell: string) {
    super(`${shell} did not tell its environment within ${SHELL_TIMEOUT_MS / 1000} seconds.`);
  }
}

export type Environment = Record<string, string>;

const cache = new Map<string, Promise<Environment | undefined>>();

/**
 * The environment that a shell's own start-up files set, which programs started from the desktop don't have. Each
 * shell is asked once; a shell that failed is asked again.
 */
export function resolveShellEnvCached(shellPath: string): Promise<Environment | undefined> {
  const known = cache.get(shellPath);
  if (known) return known;

  const resolution = process.platform === 'win32' ? Promise.resolve(undefined) : readShellEnv(shellPath);
  cache.set(shellPath, resolution);
  resolution.catch(() => cache.delete(shellPath));
  return resolution;
}

/** Starts the shell as a terminal would, has it print its environment behind a mark, and takes what follows. */
function readShellEnv(shellPath: string, timeout = SHELL_TIMEOUT_MS): Promise<Environment> {
  const mark = `--${randomUUID()}--`;
  const shell = spawn(shellPath, ['-i', '-l', '-c', `printf '%s' '${mark}'; env -0; printf '%s' '${mark}'`], {
    stdio: ['ignore', 'pipe', 'ignore'],
    // Its own session: an interactive shell would otherwise take the terminal that the application runs in.
    detached: true,
  });

  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => {
      // The minus addresses what the shell has started, too.
      if (shell.pid) process.kill(-shell.pid, 'SIGKILL');
      reject(new ResolveShellEnvTimeoutError(shellPath));
    }, timeout);
    let output = '';
    shell.stdout.setEncoding('utf8').on('data', (chunk: string) => {
      output += chunk;
    });
    shell.once('error', (error) => {
      clearTimeout(timer);
      reject(error);
    });
    shell.once('close', () => {
      clearTimeout(timer);
      resolve(parseEnvironment(output.split(mark)[1] ?? ''));
    });
  });
}

function parseEnvironment(text: string): Environment {
  const entries = text.split('\0').filter((entry) => entry.includes('='));
  return Object.fromEntries(
    entries.map((entry) => [entry.slice(0, entry.indexOf('=')), entry.slice(entry.indexOf('=') + 1)]),
  );
}
