import { fontSansSerif, getMonoFont } from '../fontStacks';
import { tokens } from './tokens';

export const fonts = tokens({ heading: fontSansSerif, body: fontSansSerif, mono: getMonoFont() });

export const fontSizes = tokens({
  0: '10px',
  1: '12px',
  2: '14px',
  3: '16px',
  4: '18px',
  5: '20px',
  6: '22px',
  7: '24px',
  8: '26px',
  9: '28px',
  10: '34px',
  xs: '{fontSizes.0}',
  sm: '{fontSizes.1}',
  md: '{fontSizes.2}',
  lg: '{fontSizes.6}',
  xl: '{fontSizes.10}',
});

export const fontWeights = tokens({ light: '300', regular: '400', medium: '500', bold: '600' });

export const lineHeights = tokens({ shorter: 1.25, short: 1.375, moderate: 1.5, tall: 1.625, taller: 2 });

export const letterSpacings = tokens({
  tighter: '-0.05em',
  tight: '-0.025em',
  wide: '0.025em',
  wider: '0.05em',
  widest: '0.1em',
});

function textStyle(
  fontSize: string,
  fontWeight: keyof typeof fontWeights,
  lineHeight: string,
  letterSpacing?: string,
) {
  return {
    value: {
      fontSize,
      fontWeight: `{fontWeights.${fontWeight}}`,
      lineHeight,
      ...(letterSpacing && { letterSpacing }),
    },
  };
}

/** Text styles of the system components; the application's widgets use the theme's `typography`. */
export const textStyles = {
  h1: textStyle('24px', 'medium', '32px'),
  h2: textStyle('18px', 'medium', '24px'),
  h3: textStyle('14px', 'bold', '20px'),
  h4: textStyle('12px', 'medium', '20px', '0.03px'),
  subtitle1: textStyle('16px', 'light', '24px', '0.024px'),
  subtitle2: textStyle('14px', 'light', '20px', '0.014px'),
  subtitle3: textStyle('12px', 'regular', '20px', '0.012px'),
  body1: textStyle('16px', 'regular', '24px', '0.08px'),
  body2: textStyle('14px', 'regular', '20px', '0.035px'),
  body3: textStyle('12px', 'regular', '20px', '0.015px'),
  body4: textStyle('10px', 'regular', '16px', '0.013px'),
  caption: textStyle('10px', 'regular', '12px', '0.04px'),
  overline: textStyle('10px', 'regular', '12px', '0.15px'),
};
