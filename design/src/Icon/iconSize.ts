const pixelsByName = {
  small: 16,
  medium: 20,
  large: 24,
  'extra-large': 32,
} as const;

/** One of four sizes by name, or a number of pixels. */
export type IconSize = keyof typeof pixelsByName | number;

export function iconSizeInPixels(size: IconSize): number {
  return typeof size === 'number' ? size : pixelsByName[size];
}
