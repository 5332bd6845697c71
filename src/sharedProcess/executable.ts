import { findExecutable } from '#src/system/findExecutable';

const pathEnvVar = process.platform === 'win32' ? 'Path' : 'PATH';

/** Fails when the process's own search path doesn't lead to the program. */
export async function assertExecutableExists(name: string, env: Record<string, string>): Promise<void> {
  const searchPath = env[pathEnvVar] ?? '';
  const found = await findExecutable(name, {
    searchPath,
    platform: process.platform,
    extensions: env.PATHEXT,
  });
  if (!found) throw new Error(`not found: ${name}`);
}
