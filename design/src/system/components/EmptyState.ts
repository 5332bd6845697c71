export {
  EmptyStateContent,
  EmptyStateDescription,
  EmptyStateIndicator,
  EmptyStateRoot,
  type EmptyStateRootProps,
  EmptyStateTitle,
} from '@chakra-ui/react';
