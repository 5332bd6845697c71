import { readFile } from 'node:fs/promises';
import path from 'node:path';
import { isErrnoException } from '#common/error';

/** The file with the name under which a computer has joined its cluster. The agent writes it, the daemon reads it. */
export function nodeNameFileIn(dataDir: string): string {
  return path.join(dataDir, 'node_name');
}

/** Nothing before the first join. */
export async function readNodeName(dataDir: string): Promise<string | undefined> {
  try {
    return await readFile(nodeNameFileIn(dataDir), 'utf8');
  } catch (error) {
    if (isErrnoException(error, 'ENOENT')) return undefined;
    throw error;
  }
}
