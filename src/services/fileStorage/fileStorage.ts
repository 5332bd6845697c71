import fs from 'node:fs';
import path from 'node:path';
import { ensureError, isErrnoException } from '#common/error';
import { Logger } from '#common/logger';

const WRITE_DELAY_MS = 2000;

type State = Record<string, unknown>;

export type FileStorageOptions = {
  filePath: string;
  /** Writes the file only once changes have paused for two seconds. */
  debounceWrites: boolean;
  /**
   * For a file that the user edits: one that could not be loaded stays as it is, and every change is ignored. Without
   * it, the first write puts such a file aside under the ending `.damaged`.
   */
  discardUpdatesOnLoadError: boolean;
};

/** A JSON record in a file: read once, held in memory, and written back after each change. */
export type FileStorage = {
  get: {
    (): State;
    /** Without a key, the whole record. */
    (key?: string): unknown;
  };
  put(key: string, value: unknown): void;
  replace(state: State): void;
  /** Writes the file now and resolves when that has ended; a failure is logged. */
  write(): Promise<void>;
  getFilePath(): string;
  getFileName(): string;
  getFileLoadingError(): Error | undefined;
};

export function createFileStorage(options: FileStorageOptions): FileStorage {
  const { filePath, debounceWrites, discardUpdatesOnLoadError } = options;
  if (!filePath) throw new Error('missing filePath');

  const logger = new Logger('FileStorage');
  let state: State = {};
  let loadingError: Error | undefined;
  try {
    state = load(filePath);
  } catch (error) {
    loadingError = ensureError(error);
    logger.error(`Cannot read ${filePath} file`, error);
  }

  const discardsUpdates = loadingError !== undefined && discardUpdatesOnLoadError;
  let holdsDamagedFile = loadingError !== undefined;
  let scheduledWrite: NodeJS.Timeout | undefined;
  let lastWrite = Promise.resolve();

  /** Writes the state as it is now, unless told how to make the text when its turn comes. */
  function update(newState: State, makeText?: () => string): void {
    if (discardsUpdates) return;
    const text = toText(newState);
    state = newState;
    const write = () => writeText(makeText ?? (() => text));
    if (!debounceWrites) {
      void write();
      return;
    }
    clearTimeout(scheduledWrite);
    scheduledWrite = setTimeout(write, WRITE_DELAY_MS);
  }

  function put(key: string, value: unknown): void {
    // The user's own file keeps what else was written there since it was read.
    const putIntoFile = () => toText({ ...load(filePath), [key]: value });
    update({ ...state, [key]: value }, discardUpdatesOnLoadError ? putIntoFile : undefined);
  }

  function writeText(makeText: () => string): Promise<void> {
    lastWrite = lastWrite.then(async () => {
      try {
        if (holdsDamagedFile) await putAside(filePath);
        holdsDamagedFile = false;
        await replaceFile(filePath, makeText());
      } catch (error) {
        logger.error(`Cannot update ${filePath} file`, error);
      }
    });
    return lastWrite;
  }

  function get(): State;
  function get(key?: string): unknown;
  function get(key?: string): unknown {
    return key ? state[key] : state;
  }

  return {
    get,
    put,
    replace: (newState) => update(newState),
    async write() {
      // The changes of the user's own file are on their way, and nothing else of it is ours to write.
      if (discardUpdatesOnLoadError) return lastWrite;
      clearTimeout(scheduledWrite);
      await writeText(() => toText(state));
    },
    getFilePath: () => filePath,
    getFileName: () => path.basename(filePath),
    getFileLoadingError: () => loadingError,
  };
}

function load(filePath: string): State {
  // Some editors begin a file with a mark that JSON doesn't know.
  const content: unknown = JSON.parse(readOrCreate(filePath).replace(/^\uFEFF/, ''));
  if (!isRecord(content)) throw new Error('The file must hold a JSON object.');
  return content;
}

function readOrCreate(filePath: string): string {
  try {
    return fs.readFileSync(filePath, 'utf8');
  } catch (error) {
    if (!isErrnoException(error, 'ENOENT')) throw error;
    fs.writeFileSync(filePath, '{}');
    return '{}';
  }
}

function isRecord(value: unknown): value is State {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}

function toText(state: State): string {
  return JSON.stringify(state, undefined, 2);
}

async function putAside(filePath: string): Promise<void> {
  try {
    await fs.promises.rename(filePath, `${filePath}.damaged`);
  } catch (error) {
    if (!isErrnoException(error, 'ENOENT')) throw error;
  }
}

/** Leaves the old or the new content, never a part of it, and follows a link that the user has put in place. */
async function replaceFile(filePath: string, text: string): Promise<void> {
  const target = await fs.promises.realpath(filePath).catch(() => filePath);
  const temporaryPath = `${target}.tmp`;
  const { mode } = await fs.promises.stat(target).catch(() => ({ mode: undefined }));
  await fs.promises.writeFile(temporaryPath, text, { flush: true, mode });
  await fs.promises.rename(temporaryPath, target);
}
