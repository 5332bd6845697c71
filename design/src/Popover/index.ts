export type { Origin } from './origin';
export { Popover, type PopoverActions, type PopoverProps } from './Popover';
