import { styledWith } from '#design/styleProps';
import { theme } from '#design/theme';

/** A plain list of actions, for a popover. */
export const Menu = styledWith('ul')({
  minWidth: 280,
  margin: 0,
  padding: 0,
  listStyle: 'none',
  background: theme.colors.levels.elevated,
});

/** A line between groups of actions. */
export const Separator = styledWith('hr')({
  height: 1,
  margin: 0,
  border: 'none',
  background: theme.colors.spotBackground[0],
});
