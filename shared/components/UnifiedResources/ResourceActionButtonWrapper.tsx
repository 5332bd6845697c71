import { styledWith } from '#design/styleProps';
import { theme } from '#design/theme';

/** Holds a resource's action. Buttons that connect look calmer than those that ask for access. */
export const ResourceActionButtonWrapper = styledWith('div')<{ requiresRequest: boolean }>(
  { flex: 'none', lineHeight: 0 },
  ({ requiresRequest }) =>
    !requiresRequest && {
      '& button, & a': { background: theme.colors.interactive.tonal.neutral[0], borderColor: 'transparent' },
    },
);
