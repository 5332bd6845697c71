import { elevation } from '../shadows';
import { tokens } from './tokens';

export const radii = tokens({
  none: '0',
  xs: '2px',
  sm: '4px',
  md: '8px',
  lg: '12px',
  xl: '16px',
  '2xl': '24px',
  full: '9999px',
});

export const borders = tokens({
  xs: '0.5px solid',
  sm: '1px solid',
  md: '2px solid',
  lg: '4px solid',
  xl: '8px solid',
  '2xl': '16px solid',
  '3xl': '32px solid',
});

export const blurs = tokens({
  none: ' ',
  sm: '4px',
  md: '8px',
  lg: '12px',
  xl: '16px',
  '2xl': '24px',
  '3xl': '40px',
  '4xl': '64px',
});

export const aspectRatios = tokens({
  square: '1 / 1',
  landscape: '4 / 3',
  portrait: '3 / 4',
  wide: '16 / 9',
  ultrawide: '18 / 5',
  golden: '1.618 / 1',
});

export const shadows = tokens({
  xs: elevation.low,
  sm: elevation.raised,
  md: elevation.high,
  lg: elevation.floating,
  dialog: elevation.dialog,
});
