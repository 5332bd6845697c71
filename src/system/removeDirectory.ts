import { rm } from 'node:fs/promises';

/**
 * Removes a directory and its content, if it exists. On Windows, the removal fails while another program, such as a
 * virus scanner, has one of the files open, so it is retried for a while.
 */
export async function removeDirectory(directory: string): Promise<void> {
  await rm(directory, { recursive: true, force: true, maxRetries: 5 });
}
