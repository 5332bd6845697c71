export { HoverTooltip } from './HoverTooltip';
export { IconTooltip } from './IconTooltip';
