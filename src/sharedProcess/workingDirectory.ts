import { execFile } from 'node:child_process';
import { readlink } from 'node:fs/promises';
import { promisify } from 'node:util';

/** The current directory of a running process; Windows doesn't tell it. */
export async function getWorkingDirectory(
  pid: number,
  platform: NodeJS.Platform,
): Promise<string | undefined> {
  switch (platform) {
    case 'darwin': {
      const { stdout } = await promisify(execFile)('lsof', ['-a', '-p', `${pid}`, '-d', 'cwd', '-F', 'n']);
      // Each line is a field: a letter that names it, and its value.
      return stdout.trimEnd().split('\n').at(-1)?.slice(1);
    }
    case 'linux':
      return readlink(`/proc/${pid}/cwd`);
    default:
      return undefined;
  }
}

/** Where a process starts that was given no directory. */
export function getDefaultCwd(env: Record<string, string>, platform: NodeJS.Platform): string {
  return env[platform === 'win32' ? 'USERPROFILE' : 'HOME'] || process.cwd();
}
