/** A point of a rectangle: names of its edges, or pixels from its top and left. */
export interface Origin {
  vertical: 'top' | 'center' | 'bottom' | number;
  horizontal: 'left' | 'center' | 'right' | number;
}

export interface Size {
  width: number;
  height: number;
}

export function getOffsetTop({ height }: Size, { vertical }: Origin): number {
  switch (vertical) {
    case 'top':
      return 0;
    case 'center':
      return height / 2;
    case 'bottom':
      return height;
    default:
      return vertical;
  }
}

export function getOffsetLeft({ width }: Size, { horizontal }: Origin): number {
  switch (horizontal) {
    case 'left':
      return 0;
    case 'center':
      return width / 2;
    case 'right':
      return width;
    default:
      return horizontal;
  }
}
