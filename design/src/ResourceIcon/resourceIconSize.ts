import type { IconSize } from '../Icon';

const pixelsByName = {
  small: { outer: 16, inner: 14 },
  medium: { outer: 20, inner: 16 },
  large: { outer: 24, inner: 20 },
  'extra-large': { outer: 32, inner: 24 },
} as const;

/** The side of the box around a logo. */
export function sizetoOuterPx(size: IconSize): number {
  return typeof size === 'number' ? size : pixelsNamed(size).outer;
}

/** The side of the logo itself: unlike glyphs, logos have no margin of their own. */
export function sizetoInnerPx(size: IconSize): number {
  return typeof size === 'number' ? Math.floor(size * 0.8) : pixelsNamed(size).inner;
}

function pixelsNamed(name: keyof typeof pixelsByName) {
  return pixelsByName[name] ?? pixelsByName['extra-large'];
}
