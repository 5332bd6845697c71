import { tokensToCSSVariables } from './cssVariables';
import { semanticColors } from './semanticColors';
import { colors } from './tokens/colors';

/** The colour tree that widgets read: palette and semantic colours, each leaf a reference to its token. */
export const LEGACY_THEME_COLORS = {
  ...tokensToCSSVariables(colors),
  ...tokensToCSSVariables(semanticColors),
};
