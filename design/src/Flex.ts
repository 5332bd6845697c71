import { Box } from './Box';
import {
  columnGap,
  flexContainer,
  gap,
  rowGap,
  type StyleRule,
  styledWith,
  styleFunction,
} from './styleProps';

const inline: StyleRule<boolean> = (style, isInline) => {
  if (isInline) style.display = 'inline-flex';
};

const fullWidth: StyleRule<boolean> = (style, isFull) => {
  if (isFull) Object.assign(style, { width: '100%', '& > *': { width: '100%' } });
};

const flexbox = styleFunction({ inline, fullWidth });

/** Lays its children out in a row or a column. */
export const Flex = styledWith(Box, flexbox, flexContainer, gap, rowGap, columnGap)({ display: 'flex' });
