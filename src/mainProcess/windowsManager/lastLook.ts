import type { FileStorages } from '#src/services/fileStorage/fileStorages';
import type { Rectangle, ShellWindow, WindowLook } from '#src/shell/window';

const BOUNDS_KEY = 'windowState';
const DARK_KEY = 'wasWindowDark';

/**
 * The window opens before the settings are checked and before the desktop tells its theme, so it takes the place and,
 * where the user has not chosen one, the colour that it had last.
 */
export function getLastLook({ appStateFileStorage, configFileStorage }: FileStorages): WindowLook {
  const theme = configFileStorage.get('theme');
  const isDark = theme === 'dark' || (theme !== 'light' && appStateFileStorage.get(DARK_KEY) === true);
  return {
    defaultSize: { width: 1280, height: 720 },
    lastBounds: appStateFileStorage.get(BOUNDS_KEY) as Rectangle | undefined,
    backgroundColor: isDark ? '#0C143D' : '#F1F2F4',
    isAlwaysDark: theme === 'dark',
  };
}

export function keepLook(window: ShellWindow, { appStateFileStorage }: FileStorages): void {
  const bounds = window.getNormalBounds();
  if (bounds) appStateFileStorage.put(BOUNDS_KEY, bounds);
  appStateFileStorage.put(DARK_KEY, window.app.nativeTheme.shouldUseDarkColors);
}
