import { readFileSync } from 'node:fs';
import path from 'node:path';
import { fileURLToPath } from 'node:url';

/** The directory of the built programs, this one among them. */
export const programsDir = path.dirname(fileURLToPath(import.meta.url));

/** The repository: the application runs from its sources, no packages are made yet. */
export const resourcesDir = path.dirname(programsDir);

export function readAppFacts(): { name: string; version: string } {
  const { productName, version } = JSON.parse(readFileSync(path.join(resourcesDir, 'package.json'), 'utf8'));
  return { name: productName, version };
}
