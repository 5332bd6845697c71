import path from 'node:path';

export function controlFileOf(home: string): string {
  return path.join(home, 'demo', 'daemon.json');
}
