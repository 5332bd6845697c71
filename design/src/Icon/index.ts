export * from '#gen/icons/glyphs';
export { type Glyph, type GlyphProps, Icon, type IconProps } from './Icon';
export type { IconSize } from './iconSize';
