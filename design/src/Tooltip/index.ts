export { HoverTooltip } from './HoverTooltip';
export { IconHelp } from './IconHelp';
export { IconTooltip } from './IconTooltip';
