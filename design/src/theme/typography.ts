/** The type presets of the application's widgets. */
export const typography = {
  body1: { fontSize: '16px', fontWeight: 300, lineHeight: '24px', letterSpacing: '0.08px' },
  body2: { fontSize: '14px', fontWeight: 300, lineHeight: '24px', letterSpacing: '0.035px' },
  body3: { fontSize: '12px', fontWeight: 400, lineHeight: '20px', letterSpacing: '0.015px' },
  body4: { fontSize: '10px', fontWeight: 400, lineHeight: '16px', letterSpacing: '0.013px' },
  h1: { fontSize: '24px', fontWeight: 500, lineHeight: '32px' },
  h2: { fontSize: '18px', fontWeight: 500, lineHeight: '24px' },
  h3: { fontSize: '14px', fontWeight: 600, lineHeight: '20px' },
  h4: {
    fontSize: '12px',
    fontWeight: 500,
    lineHeight: '20px',
    letterSpacing: '0.03px',
    textTransform: 'uppercase',
  },
  subtitle1: { fontSize: '16px', fontWeight: 400, lineHeight: '24px', letterSpacing: '0.024px' },
  subtitle2: { fontSize: '14px', fontWeight: 400, lineHeight: '20px', letterSpacing: '0.014px' },
  subtitle3: { fontSize: '12px', fontWeight: 600, lineHeight: '20px', letterSpacing: '0.012px' },
  table: { fontSize: '14px', fontWeight: 300, lineHeight: '20px', letterSpacing: '0.035px' },
  dropdownTitle: { fontSize: '14px', fontWeight: 600, lineHeight: '20px' },
} as const;
