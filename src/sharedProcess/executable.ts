import { findExecutable } from '#src/system/findExecutable';

const pathEnvVar = process.platform === 'win32' ? 'Path' : 'PATH';

/** Fails when the process's own search path doesn't lead to the program. */
export function assertExecutableExists(name: string, env: Record<string, string>): void {
  const searchPath = env[pathEnvVar] ?? '';
  const found = findExecutable(name, {
    searchPath,
    platform: process.platform,
    extensions: env.PATHEXT,
  });
  if (!found) throw new Error(`not found: ${name}`);
}
