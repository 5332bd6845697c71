import { Stack } from '@chakra-ui/react';
import type { ComponentType, ReactNode, Ref } from 'react';
import {
  EmptyStateContent,
  EmptyStateDescription,
  EmptyStateIndicator,
  EmptyStateRoot,
  type EmptyStateRootProps,
  EmptyStateTitle,
} from './EmptyState';

interface ComposedEmptyStateProps extends Omit<EmptyStateRootProps, 'title'> {
  title: ReactNode;
  description?: ReactNode;
  icon?: ComponentType;
  ref?: Ref<HTMLDivElement>;
}

/** Shown in place of content that doesn't exist, doesn't match or failed to load. Its children are actions. */
export function ComposedEmptyState({
  title,
  description,
  icon: Glyph,
  children,
  ...root
}: ComposedEmptyStateProps) {
  const heading = <EmptyStateTitle>{title}</EmptyStateTitle>;
  return (
    <EmptyStateRoot {...root}>
      <EmptyStateContent>
        {Glyph && (
          <EmptyStateIndicator>
            <Glyph />
          </EmptyStateIndicator>
        )}
        {description ? (
          <Stack gap="1">
            {heading}
            <EmptyStateDescription>{description}</EmptyStateDescription>
          </Stack>
        ) : (
          heading
        )}
        {children}
      </EmptyStateContent>
    </EmptyStateRoot>
  );
}
