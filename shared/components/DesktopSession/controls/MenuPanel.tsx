import { styledWith } from '#design/styleProps';
import { theme } from '#design/theme';

/** What a menu of the session's controls holds in place of entries. */
export const MenuPanel = styledWith('div')({
  boxSizing: 'border-box',
  width: 370,
  maxWidth: '100%',
  padding: theme.space[3],
  cursor: 'default',
});
