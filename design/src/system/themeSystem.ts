import { createSystem, defaultBaseConfig, type SystemConfig, type SystemContext } from '@chakra-ui/react';
import { baseThemeConfig } from './baseThemeConfig';
import { semanticColors } from './semanticColors';

export type ThemeSystem = SystemContext;

/** Builds a style system; each configuration adds to the ones before it. */
export function createThemeSystem(...configs: SystemConfig[]): ThemeSystem {
  return createSystem(defaultBaseConfig, baseThemeConfig, ...configs);
}

export const VARNEK_THEME = {
  name: 'varnek',
  config: { theme: { semanticTokens: { colors: semanticColors } } },
};

/** The style system of the application. */
export const themeSystem = createThemeSystem(VARNEK_THEME.config);
