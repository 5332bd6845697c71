import { createSystem, defaultBaseConfig, type SystemConfig, type SystemContext } from '@chakra-ui/react';
import { baseThemeConfig } from './baseThemeConfig';
import { semanticColors } from './semanticColors';

type ThemeSystem = SystemContext;

/** Builds a style system; each configuration adds to the ones before it. */
export function createThemeSystem(...configs: SystemConfig[]): ThemeSystem {
  const system = createSystem(defaultBaseConfig, baseThemeConfig, ...configs);
  // Each new rule within a cascade layer makes the browser style the whole page again. The reset and the tokens are
  // in their layers by now; recipes, whose rules come as their widgets first appear, do without one.
  system.layers.wrap = (_layer, styles) => styles;
  return system;
}

export const VARNEK_THEME = {
  name: 'varnek',
  config: { theme: { semanticTokens: { colors: semanticColors } } },
};

/** The style system of the application. */
export const themeSystem = createThemeSystem(VARNEK_THEME.config);
