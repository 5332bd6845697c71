export { FilterButton } from './FilterButton';
export { MultiselectMenu } from './MultiselectMenu';
export { type SortItem, SortMenu, type SortOrder } from './SortMenu';
export { ViewModeSwitch } from './ViewModeSwitch';
