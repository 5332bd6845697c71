import { randomUUID } from 'node:crypto';
import { readFile, writeFile } from 'node:fs/promises';
import { ExplainedError, getErrorMessage } from '#common/error';
import { whenFree } from '#src/system/whenFree';

const UUID_V4 = /^[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}$/i;

/** Identifies this installation in usage reports. A missing or damaged file gets a new identifier. */
export async function loadInstallationId(filePath: string): Promise<string> {
  const stored = await whenFree(() => readFile(filePath, 'utf8')).catch(() => '');
  return UUID_V4.test(stored) ? stored : writeInstallationId(filePath);
}

async function writeInstallationId(filePath: string): Promise<string> {
  const id = randomUUID();
  try {
    await writeFile(filePath, id);
  } catch (error) {
    throw new ExplainedError(`Could not write installation_id to ${filePath}, ${getErrorMessage(error)}`, {
      cause: error,
    });
  }
  return id;
}
