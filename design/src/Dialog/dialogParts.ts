import { Box } from '../Box';
import { Flex } from '../Flex';
import { flexContainer, size, space, styledWith, typography } from '../styleProps';
import { H2 } from '../Text';
import { theme } from '../theme';

export const DialogHeader = styledWith(
  Flex,
  typography,
  space,
  size,
  flexContainer,
)({ flexShrink: 0, alignItems: 'center', minHeight: 32, marginBottom: theme.space[3] });

export const DialogTitle = H2;

export const DialogContent = styledWith(
  Flex,
  space,
  flexContainer,
)({ flexDirection: 'column', flexGrow: 1, marginBottom: theme.space[5] });

export const DialogFooter = Box;
