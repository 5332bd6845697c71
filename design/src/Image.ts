import { color, flexItem, size, space, styledWith } from './styleProps';

export const Image = styledWith('img', color, space, size, flexItem)({ display: 'block', outline: 'none' });
