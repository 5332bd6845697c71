import { color, flexItem, size, space, styledWith } from './styleProps';

/** A picture that stands as a block. */
export const Image = styledWith('img', color, space, size, flexItem)({ display: 'block', outline: 'none' });
