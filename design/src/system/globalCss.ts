const unset = 'var(--varnek-empty, )';

function unsetAll(names: string[]) {
  return Object.fromEntries(names.map((name) => [`--${name}`, unset]));
}

/** What the style system applies to every page, before any widget's own style. */
export const globalCss = {
  '*': { fontFeatureSettings: '"cv11"' },
  html: {
    lineHeight: '1.5',
    '--global-font-mono': 'fonts.mono',
    '--global-font-body': 'fonts.body',
    '--ring-inset': unset,
    '--ring-offset-width': '0px',
    '--ring-offset-color': '#fff',
    '--ring-color': 'rgba(66, 153, 225, 0.6)',
    '--ring-offset-shadow': '0 0 #0000',
    '--ring-shadow': '0 0 #0000',
    ...unsetAll([
      'brightness',
      'contrast',
      'grayscale',
      'hue-rotate',
      'invert',
      'saturate',
      'sepia',
      'drop-shadow',
      'backdrop-blur',
      'backdrop-brightness',
      'backdrop-contrast',
      'backdrop-grayscale',
      'backdrop-hue-rotate',
      'backdrop-invert',
      'backdrop-opacity',
      'backdrop-saturate',
      'backdrop-sepia',
    ]),
  },
  '*::placeholder, *[data-placeholder]': { color: 'text.slightlyMuted/80' },
};
