import { styledWith } from '#design/styleProps';
import { theme } from '#design/theme';

/** The content of a menu that shows texts and widgets in place of entries. */
export const MenuPanel = styledWith('div')({
  boxSizing: 'border-box',
  width: 370,
  maxWidth: '100%',
  padding: theme.space[3],
  cursor: 'default',
});
