import { type ChildProcess, fork } from 'node:child_process';
import type { RuntimeSettings } from '#common/runtimeSettings';
import { TERMINATE_MESSAGE } from '#common/terminateMessage';
import { terminateWithTimeout } from '#src/system/terminateWithTimeout';

/** Starts the pty host, which gets the settings on its command line. */
export function forkSharedProcess(programPath: string, settings: RuntimeSettings): ChildProcess {
  return fork(programPath, [`--runtimeSettingsJson=${JSON.stringify(settings)}`], { silent: true });
}

/** Asks by message: on Windows a signal would give the pty host no time to end its terminals. */
export function stopSharedProcess(sharedProcess: ChildProcess): Promise<void> {
  return terminateWithTimeout(sharedProcess, 5000, (child) => child.send(TERMINATE_MESSAGE));
}
