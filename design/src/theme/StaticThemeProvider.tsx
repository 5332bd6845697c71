import { ThemeProvider as EmotionThemeProvider } from '@emotion/react';
import type { ReactNode } from 'react';
import { ThemeProvider as ColorModeProvider } from '../system/ThemeProvider';
import { themeSystem } from '../system/themeSystem';
import { GlobalStyle } from './GlobalStyle';
import { type Theme, theme as widgetTheme } from './theme';
import { ThemeContext } from './useTheme';

/**
 * Applies one theme to the whole window. Styled elements get only the part of the theme that is the same in both
 * colour modes, so that a switch redraws nobody but the readers of `useTheme`.
 */
export function StaticThemeProvider({ theme, children }: { theme?: Theme; children?: ReactNode }) {
  return (
    <ColorModeProvider system={themeSystem} forcedTheme={theme?.type === 'light' ? 'light' : 'dark'}>
      <ThemeContext value={theme}>
        <EmotionThemeProvider theme={widgetTheme}>
          <GlobalStyle />
          {children}
        </EmotionThemeProvider>
      </ThemeContext>
    </ColorModeProvider>
  );
}
