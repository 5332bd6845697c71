import type { MenuProps } from '#design/Menu';

/** Lets a menu of the lower bar open above its button, and grow to the top. */
export const opensUpward = {
  anchorOrigin: { vertical: 'top', horizontal: 'center' },
  transformOrigin: { vertical: 'bottom', horizontal: 'center' },
  growDirections: 'top-left',
  updatePositionOnChildResize: true,
} satisfies Partial<MenuProps>;
