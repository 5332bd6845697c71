import { rm } from 'node:fs/promises';

/**
 * Removes a directory with all that is in it, if it is there. Windows refuses that while another program, such as a
 * virus scanner, has one of the files open, so it is tried again for a while.
 */
export async function removeDirectory(directory: string): Promise<void> {
  await rm(directory, { recursive: true, force: true, maxRetries: 5 });
}
