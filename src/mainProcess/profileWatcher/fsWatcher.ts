import type { EventEmitter } from 'node:events';
import { watch } from 'node:fs';
import { DirectoryTreeWatcher, type FsEventListener } from './directoryTreeWatcher';

/** Emits "close", and "error" with the error that ended it. */
export type FsWatcher = EventEmitter & { close(): void };

export type CreateFsWatcher = (
  directory: string,
  signal: AbortSignal | undefined,
  onEvent: FsEventListener,
) => FsWatcher;

/** Watches a whole directory tree until the signal aborts. Throws when the directory doesn't exist. */
export function createNodeFsWatcher(
  directory: string,
  signal: AbortSignal | undefined,
  onEvent: FsEventListener,
  platform = process.platform,
): FsWatcher {
  if (platform === 'linux') return new DirectoryTreeWatcher(directory, signal, onEvent);
  return watch(directory, { recursive: true, signal }, onEvent);
}
