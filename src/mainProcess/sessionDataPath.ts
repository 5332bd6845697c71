import path from 'node:path';
import type { Platform } from '#common/runtimeSettings';

type SessionDataOptions = { appName: string; platform: Platform; env: NodeJS.ProcessEnv; homeDir: string };

/** The browser's caches and storage belong where the platform keeps caches, out of the way of backups. */
export function getSessionDataPath({ appName, platform, env, homeDir }: SessionDataOptions): string {
  if (env.LUMIO_DATA_DIR) return path.resolve(env.LUMIO_DATA_DIR, 'sessionData');
  switch (platform) {
    case 'darwin':
      return path.join(homeDir, 'Library', 'Caches', appName);
    case 'win32':
      return path.join(env.LOCALAPPDATA ?? path.join(homeDir, 'AppData', 'Local'), appName);
    case 'linux':
      return path.join(env.XDG_CACHE_HOME || path.join(homeDir, '.cache'), appName);
  }
}
