export { getMonoFont } from '../system/fontStacks';
export { getPlatform, Platform } from '../system/platform';
export type { ColorMode } from '../system/resolveColors';
export { GlobalStyle } from './GlobalStyle';
export { StaticThemeProvider } from './StaticThemeProvider';
export { darkTheme, lightTheme, resolveTheme, type Theme, type ThemeDefinition, theme } from './theme';
export { useTheme } from './useTheme';
