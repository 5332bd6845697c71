import { readlinkSync } from 'node:fs';

/** Where a link leads; nothing when there is none. */
export function readLink(file: string): string | undefined {
  try {
    return readlinkSync(file);
  } catch {
    return undefined;
  }
}
