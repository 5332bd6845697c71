import { readFileSync } from 'node:fs';
import path from 'node:path';
import { fileURLToPath } from 'node:url';
import { readDebRootVersion } from '#src/services/debRoot';
import type { AppFacts } from './runtimeSettings/runtimeHost';

/** The directory of the built programs, this one among them. */
export const programsDir = path.dirname(fileURLToPath(import.meta.url));

/** Finds one of the application's icons, for its window and for the trays of all systems. */
export function getAssetPath(...parts: string[]): string {
  return path.join(programsDir, 'icons', ...parts);
}

/** The application runs from its sources: no packages are made yet. */
export function readAppFacts(): AppFacts {
  const repository = path.dirname(programsDir);
  const { productName, version } = JSON.parse(readFileSync(path.join(repository, 'package.json'), 'utf8'));
  return {
    name: productName,
    version: readDebRootVersion(process.env) ?? version,
    isPackaged: false,
    executablePath: process.execPath,
    resourcesPath: repository,
  };
}
