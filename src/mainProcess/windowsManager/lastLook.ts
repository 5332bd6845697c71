import type { FileStorage } from '#src/services/fileStorage/fileStorage';
import type { Rectangle, ShellWindow, WindowLook } from '#src/shell/window';

const BOUNDS_KEY = 'windowState';
const DARK_KEY = 'wasWindowDark';

/** The window opens before the settings are read, so it takes the place and the colour that it had last. */
export function getLastLook(appStateFileStorage: FileStorage): WindowLook {
  return {
    defaultSize: { width: 1280, height: 720 },
    lastBounds: appStateFileStorage.get(BOUNDS_KEY) as Rectangle | undefined,
    backgroundColor: appStateFileStorage.get(DARK_KEY) ? '#0C143D' : '#F1F2F4',
  };
}

export function keepLook(window: ShellWindow, appStateFileStorage: FileStorage): void {
  const bounds = window.getNormalBounds();
  if (bounds) appStateFileStorage.put(BOUNDS_KEY, bounds);
  appStateFileStorage.put(DARK_KEY, window.app.nativeTheme.shouldUseDarkColors);
}
