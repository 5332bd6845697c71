import path from 'node:path';
import type { Platform } from '#common/runtimeSettings';
import { getPlaceInDataDir } from './directories';

type SessionDataOptions = { appName: string; platform: Platform; env: NodeJS.ProcessEnv; homeDir: string };

/** The browser's caches and storage belong where the platform keeps caches, out of the way of backups. */
export function getSessionDataPath({ appName, platform, env, homeDir }: SessionDataOptions): string {
  const chosenPath = getPlaceInDataDir(env, 'sessionData');
  if (chosenPath) return chosenPath;
  switch (platform) {
    case 'darwin':
      return path.join(homeDir, 'Library', 'Caches', appName);
    case 'win32':
      return path.join(env.LOCALAPPDATA ?? path.join(homeDir, 'AppData', 'Local'), appName);
    case 'linux':
      return path.join(env.XDG_CACHE_HOME || path.join(homeDir, '.cache'), appName);
  }
}
