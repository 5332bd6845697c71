import { mkdtempSync } from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { ExplainedError } from '#common/error';

/** macOS takes paths of 103 bytes for sockets, Linux 107; the rest is for their names. */
const longestDirectory = 90;

/** Makes a temporary directory that only its owner can enter: that is all that guards the sockets in it. */
export function makeSocketDirectory(prefix: string): string {
  const parent = path.resolve(os.tmpdir());
  // Checked here, for not every version of Node.js does: some make the socket under a part of its name.
  if (Buffer.byteLength(path.join(parent, `${prefix}XXXXXX`)) > longestDirectory) {
    throw new ExplainedError(
      `The path of the directory for temporary files is too long for sockets: ${parent}\n` +
        'Start the application with a shorter one, such as TMPDIR=/tmp.',
    );
  }
  return mkdtempSync(path.join(parent, prefix));
}
