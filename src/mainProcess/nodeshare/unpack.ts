import { createReadStream, createWriteStream } from 'node:fs';
import { chmod, mkdir, rename } from 'node:fs/promises';
import path from 'node:path';
import { pipeline } from 'node:stream/promises';
import { createGunzip } from 'node:zlib';
import { extract } from 'tar-stream';
import { whenFree } from '#src/system/whenFree';

/** The agent's program in its archive, and below the directory into which it is unpacked. */
const PROGRAM = 'varnek/varnek';

/**
 * Takes the program alone out of the agent's archive. An older one stays in place until the new one is whole, which is
 * written beside the archive: who removes that removes also what a failure leaves.
 */
export async function unpack(archivePath: string, targetDirectory: string): Promise<void> {
  const programPath = path.join(targetDirectory, PROGRAM);
  const draftPath = `${archivePath}.unpacked`;
  const mode = await extractProgram(archivePath, draftPath);
  if (mode === undefined) throw new Error(`${path.basename(archivePath)} holds no agent.`);
  await chmod(draftPath, mode & 0o777);
  await mkdir(path.dirname(programPath), { recursive: true, mode: 0o700 });
  await whenFree(() => rename(draftPath, programPath));
}

/** Yields the permissions that the archive has for the program, or nothing when there is no program in it. */
async function extractProgram(archivePath: string, draftPath: string): Promise<number | undefined> {
  const entries = extract();
  const reading = pipeline(createReadStream(archivePath), createGunzip(), entries);
  // The loop ends with the same failure, or with the one that caused it.
  reading.catch(() => {});
  let mode: number | undefined;
  for await (const entry of entries) {
    const { name, type } = entry.header;
    if (name === PROGRAM && type === 'file') {
      await pipeline(entry, createWriteStream(draftPath, { flush: true }));
      mode = entry.header.mode;
    } else entry.resume();
  }
  await reading;
  return mode;
}
