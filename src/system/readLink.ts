import { readlinkSync } from 'node:fs';

/** Returns the target of a symbolic link, or `undefined` if there is no such link. */
export function readLink(file: string): string | undefined {
  try {
    return readlinkSync(file);
  } catch {
    return undefined;
  }
}
