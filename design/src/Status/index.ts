export { Status } from './Status';
export { StatusDot } from './StatusDot';
export { StatusIcon } from './StatusIcon';
export { getKindColors, getVariantColors, type StatusKind, type StatusVariant } from './statusColors';
