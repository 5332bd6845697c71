import { Flex } from './Flex';
import { columnGap, flexContainer, gap, rowGap, styledWith } from './styleProps';
import { theme } from './theme';

/**
 * A column with even gaps. A child with `mt="auto"` moves itself and all that follow to the far end, which splits
 * the stack into a top and a bottom part.
 */
export const Stack = styledWith(
  Flex,
  flexContainer,
  gap,
  rowGap,
  columnGap,
)({ flexDirection: 'column', gap: theme.space[1], alignItems: 'flex-start', '& > *': { flexShrink: 0 } });
