export { Menu, Separator } from './Menu';
export { type MenuListEntry, MenuListItem } from './MenuListItem';
