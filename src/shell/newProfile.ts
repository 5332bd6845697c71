import { mkdirSync, writeFileSync } from 'node:fs';
import path from 'node:path';

/** Gives the browser's profile, before its first start, what no flag says. One that is in use stays as it is. */
export function prepareNewProfile(profileDir: string, platform: NodeJS.Platform): void {
  const write = (name: string, text: string) =>
    writeFileSync(path.join(profileDir, name), text, { flag: 'wx' });
  try {
    mkdirSync(profileDir, { recursive: true, mode: 0o700 });
    // Without it the user's own Edge is said to open later windows in this profile.
    write('First Run', '');
    // Otherwise a Mac wants Cmd+Q to be held.
    if (platform === 'darwin') write('Local State', '{"browser":{"confirm_to_quit":false}}');
  } catch {
    // The profile isn't new, or can't be written, which the browser tells better.
  }
}
