import os from 'node:os';
import path from 'node:path';

/** The directories that the desktop gives to an application. */
export interface AppPaths {
  home: string;
  /** Settings and state. */
  userData: string;
  /** The browser's profile and caches, and the lock of the single instance. */
  sessionData: string;
}

interface AppPathsOptions {
  appName: string;
  platform: NodeJS.Platform;
  env: NodeJS.ProcessEnv;
}

/** The usual places of the platform; session data lies in the user data unless the application moves it. */
export function getAppPaths({ appName, platform, env }: AppPathsOptions): AppPaths {
  const home = os.homedir();
  const userData = path.join(getSettingsRoot(platform, env, home), appName);
  return { home, userData, sessionData: userData };
}

function getSettingsRoot(platform: NodeJS.Platform, env: NodeJS.ProcessEnv, home: string): string {
  switch (platform) {
    case 'darwin':
      return path.join(home, 'Library', 'Application Support');
    case 'win32':
      return env.APPDATA || path.join(home, 'AppData', 'Roaming');
    default:
      return env.XDG_CONFIG_HOME || path.join(home, '.config');
  }
}
