import type { CSSObject } from '@emotion/react';
import { styledWith } from '../styleProps';
import { Text } from '../Text';
import { theme } from '../theme';

const { text, tooltip } = theme.colors;

/** The panel of a tooltip. */
export const bubbleStyle: CSSObject = { background: tooltip.background, backdropFilter: 'blur(2px)' };

/** The text in that panel. */
export const BubbleText = styledWith(Text)<{ maxWidth?: number }>(
  {
    padding: `${theme.space[2]}px ${theme.space[3]}px`,
    color: text.primaryInverse,
    overflowWrap: 'break-word',
    '& a': { color: tooltip.inverseLinkDefault },
  },
  ({ maxWidth = 350 }) => ({ maxWidth }),
);
