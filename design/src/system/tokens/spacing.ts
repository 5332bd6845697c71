import { tokens } from './tokens';

/** Four pixels a step up to 4, eight from there on. */
export const spacing = tokens({
  1: '4px',
  2: '8px',
  3: '12px',
  4: '16px',
  5: '24px',
  6: '32px',
  7: '40px',
  8: '48px',
  9: '56px',
  10: '64px',
  11: '72px',
  12: '80px',
});
