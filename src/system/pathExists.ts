import { access } from 'node:fs/promises';
import { isErrnoException } from '#common/error';

/** Fails when the system can't tell, for instance where a directory may not be read. */
export async function pathExists(path: string): Promise<boolean> {
  try {
    await access(path);
    return true;
  } catch (error) {
    if (isErrnoException(error, 'ENOENT')) return false;
    throw error;
  }
}
