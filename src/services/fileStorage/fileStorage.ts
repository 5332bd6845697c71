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
   * Leaves a file that could not be loaded as it is and ignores every change. Without it, the first write puts the
   * file aside under the ending `.damaged`.
   */
  discardUpdatesOnLoadError: boolean;
};

/** A JSON record in a file: read once, held in memory, and written back as a whole after each change. */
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

  function update(newState: State): void {
    if (discardsUpdates) return;
    const text = toText(newState);
    state = newState;
    if (!debounceWrites) {
      void writeText(text);
      return;
    }
    clearTimeout(scheduledWrite);
    scheduledWrite = setTimeout(() => writeText(text), WRITE_DELAY_MS);
  }

  function writeText(text: string): Promise<void> {
    lastWrite = lastWrite.then(async () => {
      try {
        if (holdsDamagedFile) await putAside(filePath);
        holdsDamagedFile = false;
        await replaceFile(filePath, text);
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
    put: (key, value) => update({ ...state, [key]: value }),
    replace: update,
    async write() {
      if (discardsUpdates) return;
      clearTimeout(scheduledWrite);
      await writeText(toText(state));
    },
    getFilePath: () => filePath,
    getFileName: () => path.basename(filePath),
    getFileLoadingError: () => loadingError,
  };
}

function load(filePath: string): State {
  const content: unknown = JSON.parse(readOrCreate(filePath));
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
  await fs.promises.writeFile(temporaryPath, text, { flush: true });
  await fs.promises.rename(temporaryPath, target);
}
