import { border, boxShadow, color, flexItem, font, placement, size, space, styledWith } from './styleProps';

/** A block whose width and height include its padding and border. */
export const Box = styledWith(
  'div',
  space,
  size,
  color,
  font,
  border,
  boxShadow,
  flexItem,
  placement,
)({ boxSizing: 'border-box' });
