export { ButtonWithMenu } from './ButtonWithMenu';
export { Menu, type MenuProps } from './Menu';
export { MenuItem, MenuItemIcon, MenuItemSectionLabel, MenuItemSectionSeparator } from './menuItems';
