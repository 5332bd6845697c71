export type { Origin } from './origin';
export { Popover, type PopoverProps } from './Popover';
