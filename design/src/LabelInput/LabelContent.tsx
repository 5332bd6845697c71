import type { ComponentProps, ReactNode } from 'react';
import { Flex } from '../Flex';
import { Text } from '../Text';
import { IconTooltip } from '../Tooltip';

interface LabelContentProps extends ComponentProps<typeof Flex> {
  required?: boolean;
  tooltipContent?: ReactNode;
  /** Keeps the tooltip open when the pointer leaves its glyph, for content with links. */
  tooltipSticky?: boolean;
  typography?: ComponentProps<typeof Text>['typography'];
}

/** The text of a label, with an asterisk if the field is required, and a glyph whose tooltip explains the field. */
export function LabelContent({
  required = false,
  tooltipContent,
  tooltipSticky,
  typography = 'body3',
  children,
  ...layout
}: LabelContentProps) {
  return (
    <Flex alignItems="center" gap={2} {...layout}>
      <Text typography={typography}>
        {children}
        {required && <RequiredIndicator />}
      </Text>
      {tooltipContent && <IconTooltip sticky={tooltipSticky}>{tooltipContent}</IconTooltip>}
    </Flex>
  );
}

function RequiredIndicator() {
  return (
    <>
      {' '}
      <Text as="span" role="img" aria-label="(required)" color="interactive.solid.danger.default">
        *
      </Text>
    </>
  );
}
