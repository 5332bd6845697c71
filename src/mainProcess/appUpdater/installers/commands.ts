import { execFile, spawn } from 'node:child_process';
import { once } from 'node:events';
import { promisify } from 'node:util';
import { Logger } from '#common/logger';
import { openPath } from '#src/shell/openExternal';

const logger = new Logger('AppUpdater');

/** What installers ask of the system. Tests of other platforms record it. */
export interface Commands {
  /** Settles when the program has ended; fails with what it said when that was no success. */
  run(command: string, args: string[], env?: NodeJS.ProcessEnv): Promise<void>;
  /** Starts a program that outlives the application; fails with the system's code when it can't start. */
  start(command: string, args: string[]): Promise<void>;
  /** Opens a file with the program that the desktop has for it. */
  open(filePath: string): Promise<void>;
}

export const systemCommands: Commands = {
  async run(command, args, env = process.env) {
    logger.info(`Executing: ${command} with args: ${args}`);
    try {
      const { stdout } = await promisify(execFile)(command, args, { env, windowsHide: true });
      logger.info(`Command exited successfully${stdout && `, output: ${stdout}`}`);
    } catch (error) {
      logger.error(error);
      throw explain(error, command);
    }
  },

  async start(command, args) {
    logger.info(`Starting: ${command} with args: ${args}`);
    const child = spawn(command, args, { detached: true, stdio: 'ignore' });
    await once(child, 'spawn');
    child.unref();
  },

  open: openPath,
};

/** A program's own words say more than the whole command line, which comes first in the error. */
function explain(error: unknown, command: string): unknown {
  if (!(error instanceof Error && 'stderr' in error && 'code' in error)) return error;
  if (typeof error.code !== 'number') return error;
  return new Error(`Command ${command} exited with code ${error.code} and error ${error.stderr}`, {
    cause: error,
  });
}
