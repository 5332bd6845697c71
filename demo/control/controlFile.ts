import path from 'node:path';
import { demoDirectoryOf } from '../files';

export function controlFileOf(home: string): string {
  return path.join(demoDirectoryOf(home), 'daemon.json');
}
