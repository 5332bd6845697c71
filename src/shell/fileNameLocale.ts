import { spawnSync } from 'node:child_process';
import type { Host } from './findProgram';

/**
 * Variables with which the browser and the desktop's dialogs can read every file name. On Linux they read names by the
 * locale, and only in ASCII when any part of it isn't installed: a file with "ä" in its path ends the page, and with it
 * every terminal, or comes back from a dialog as "?". The language stays the user's.
 */
export function getFileNameLocale({ platform, env }: Host): NodeJS.ProcessEnv {
  if (platform !== 'linux') return {};
  const { stdout, stderr } = spawnSync('locale', ['charmap'], { env, encoding: 'utf8' });
  // What isn't installed only shows in its complaints.
  if (stdout === 'UTF-8\n' && !stderr) return {};
  const { LANGUAGE, LC_ALL, LC_MESSAGES, LANG } = env;
  return { LC_ALL: 'C.UTF-8', LANGUAGE: LANGUAGE || LC_ALL || LC_MESSAGES || LANG };
}
