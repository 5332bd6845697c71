const pixelsByName = {
  small: 16,
  medium: 20,
  large: 24,
  'extra-large': 32,
} as const;

/** One of four sizes by name, or a number of pixels. */
export type IconSize = keyof typeof pixelsByName | number;

/** The size of a glyph, which can also be a length such as `1.5em`. */
export type GlyphSize = IconSize | `${number}${'px' | 'em' | 'rem'}`;

const namedSides = new Map<unknown, number>(Object.entries(pixelsByName));

/** The side of a glyph's square: pixels, unless it was given as a length. */
export function toGlyphSide(size: GlyphSize): GlyphSize {
  return namedSides.get(size) ?? size;
}
