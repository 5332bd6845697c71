import { defineConfig } from '@chakra-ui/react';
import { cssVarsPrefix } from './cssVariables';
import { globalCss } from './globalCss';
import { recipes, slotRecipes } from './recipes';
import { breakpoints } from './tokens/breakpoints';
import { colors } from './tokens/colors';
import { cursor } from './tokens/cursor';
import { animationStyles, animations, durations, easings, keyframes } from './tokens/motion';
import { semanticTokens } from './tokens/semanticTokens';
import { aspectRatios, blurs, borders, radii, shadows } from './tokens/shape';
import { sizes } from './tokens/sizes';
import { spacing } from './tokens/spacing';
import { fontSizes, fonts, fontWeights, letterSpacings, lineHeights, textStyles } from './tokens/type';
import { zIndex } from './tokens/zIndex';

export const baseThemeConfig = defineConfig({
  preflight: true,
  cssVarsPrefix,
  globalCss,
  conditions: { hasIcon: '&[data-has-icon]' },
  theme: {
    breakpoints,
    keyframes,
    tokens: {
      animations,
      aspectRatios,
      blurs,
      borders,
      colors,
      cursor,
      durations,
      easings,
      fontSizes,
      fontWeights,
      fonts,
      letterSpacings,
      lineHeights,
      radii,
      shadows,
      sizes,
      spacing,
      zIndex,
    },
    semanticTokens,
    recipes,
    slotRecipes,
    textStyles,
    layerStyles: { disabled: { value: { opacity: '0.5', cursor: 'not-allowed' } } },
    animationStyles,
  },
});
