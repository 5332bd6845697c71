import { randomUUID } from 'node:crypto';
import { mkdir, rename, rm, writeFile } from 'node:fs/promises';
import path from 'node:path';

/**
 * Where the made-up world keeps what is its own, such as the files on its servers. It lies beside the home of `zeq`,
 * in which the application looks after every change.
 */
export function demoDirectoryOf(zeqHome: string): string {
  return `${path.resolve(zeqHome)}-demo`;
}

/** Makes a directory that its owner alone can read. */
export async function makePrivateDirectory(directory: string): Promise<void> {
  await mkdir(directory, { recursive: true, mode: 0o700 });
}

/**
 * Writes a file that its owner alone can read. It takes its name only when it is whole, so that nobody ever reads
 * half of it.
 */
export async function writeFileAtomically(file: string, content: string): Promise<void> {
  const draft = `${file}.${randomUUID()}.tmp`;
  try {
    await writeFile(draft, content, { mode: 0o600 });
    await rename(draft, file);
  } catch (error) {
    await rm(draft, { force: true });
    throw error;
  }
}
