import { Box } from './Box';
import { styledWith } from './styleProps';
import { theme } from './theme';

/** A raised surface. */
export const Card = styledWith(Box)({
  background: theme.colors.levels.surface,
  borderRadius: theme.radii[3],
  boxShadow: theme.boxShadow[2],
});
