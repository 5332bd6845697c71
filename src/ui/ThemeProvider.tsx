import { type ReactNode, useCallback, useSyncExternalStore } from 'react';
import { darkTheme, lightTheme, resolveTheme } from '#design/theme';
import { StaticThemeProvider } from '#design/theme/StaticThemeProvider';
import { useAppContext } from './hooks/useAppContext';

const themes = { dark: resolveTheme(darkTheme), light: resolveTheme(lightTheme) };

/** Follows the user's setting and the system's colours while the application runs. */
export function ThemeProvider({ children }: { children: ReactNode }) {
  const { mainProcessClient } = useAppContext();
  const subscribe = useCallback(
    (redraw: () => void) => mainProcessClient.subscribeToNativeThemeUpdate(redraw).cleanup,
    [mainProcessClient],
  );
  const isDark = useSyncExternalStore(subscribe, mainProcessClient.shouldUseDarkColors);
  return <StaticThemeProvider theme={isDark ? themes.dark : themes.light}>{children}</StaticThemeProvider>;
}
