import './ubuntu.css';
import '#gen/theme/page.css';
import { ThemeProvider as EmotionThemeProvider } from '@emotion/react';
import { type ReactNode, useInsertionEffect } from 'react';
import { applyColorMode, removeColorMode } from '../system/colorMode';
import { type Theme, theme as widgetTheme } from './theme';
import { ThemeContext } from './useTheme';

/**
 * Applies one theme to the whole window. Styled elements get only the part of the theme that is the same in both
 * colour modes, so that a switch redraws nobody but the readers of `useTheme`.
 */
export function StaticThemeProvider({ theme, children }: { theme?: Theme; children?: ReactNode }) {
  const mode = theme?.type ?? 'dark';
  // Before any widget below measures itself, which would style the page in the wrong mode first.
  useInsertionEffect(() => applyColorMode(mode), [mode]);
  useInsertionEffect(() => removeColorMode, []);
  return (
    <ThemeContext value={theme}>
      <EmotionThemeProvider theme={widgetTheme}>{children}</EmotionThemeProvider>
    </ThemeContext>
  );
}
