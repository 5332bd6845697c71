import { createContext, use } from 'react';
import { darkTheme, resolveTheme, type Theme } from './theme';

export const ThemeContext = createContext<Theme | undefined>(undefined);

const defaultTheme = resolveTheme(darkTheme);

/** The whole theme with its colour mode (`type`). A component that calls this renders again when the mode changes. */
export function useTheme(): Theme {
  return use(ThemeContext) ?? defaultTheme;
}
