import { type ReactNode, useEffect, useState } from 'react';
import { darkTheme, lightTheme, resolveTheme } from '#design/theme';
import { StaticThemeProvider } from '#design/theme/StaticThemeProvider';
import { useAppContext } from './hooks/useAppContext';

const themes = { dark: resolveTheme(darkTheme), light: resolveTheme(lightTheme) };

/** Follows the user's setting and the system's colours while the application runs. */
export function ThemeProvider({ children }: { children: ReactNode }) {
  const { mainProcessClient } = useAppContext();
  const [isDark, setIsDark] = useState(mainProcessClient.shouldUseDarkColors);
  useEffect(
    () =>
      mainProcessClient.subscribeToNativeThemeUpdate(({ shouldUseDarkColors }) =>
        setIsDark(shouldUseDarkColors),
      ).cleanup,
    [mainProcessClient],
  );
  return <StaticThemeProvider theme={isDark ? themes.dark : themes.light}>{children}</StaticThemeProvider>;
}
