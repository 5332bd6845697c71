import { styledWith } from '#design/styleProps';
import { theme } from '#design/theme';

/** A badge that names what is at the other end of a connection. */
export const ConnectionKindIndicator = styledWith('span')({
  ...theme.typography.body4,
  marginRight: theme.space[1],
  padding: '1px 4px',
  borderRadius: theme.radii[2],
  background: theme.colors.interactive.tonal.neutral[1],
});
