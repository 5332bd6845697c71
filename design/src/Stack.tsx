import type { ComponentProps } from 'react';
import { Flex } from './Flex';
import { styledWith } from './styleProps';

const Column = styledWith(Flex)({ '& > *': { flexShrink: 0 } });

/**
 * A column with even gaps. A child with `mt="auto"` moves itself and all that follow to the far end, which splits
 * the stack into a top and a bottom part.
 */
export function Stack(props: ComponentProps<typeof Flex>) {
  return <Column flexDirection="column" gap={1} alignItems="flex-start" {...props} />;
}
