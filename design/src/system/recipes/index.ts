import { alert } from './alert';
import { banner } from './banner';
import { blockquote } from './blockquote';
import { button, iconButton } from './button';
import { card } from './card';
import { checkbox } from './checkbox';
import { code } from './code';
import { container } from './container';
import { datePicker } from './datePicker';
import { dialog } from './dialog';
import { emptyState } from './emptyState';
import { field } from './field';
import { group } from './group';
import { heading } from './heading';
import { icon } from './icon';
import { input } from './input';
import { link } from './link';
import { list } from './list';
import { menu } from './menu';
import { popover } from './popover';
import { radioGroup } from './radioGroup';
import { shimmerBox } from './shimmerBox';
import { spinner } from './spinner';
import { switchToggle } from './switch';
import { table } from './table';
import { tooltip } from './tooltip';

/** The looks of single-part widgets, by the key under which a widget asks the theme for its own. */
export const recipes = {
  button,
  code,
  container,
  group,
  heading,
  icon,
  iconButton,
  input,
  link,
  shimmerBox,
  spinner,
};

/** The looks of widgets with several parts, by the key under which a widget asks the theme for its own. */
export const slotRecipes = {
  alert,
  banner,
  blockquote,
  card,
  checkbox,
  datePicker,
  dialog,
  emptyState,
  field,
  list,
  menu,
  popover,
  radioGroup,
  switch: switchToggle,
  table,
  tooltip,
};
