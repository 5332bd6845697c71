import type { Origin } from './origin';

/** The side of the anchor on which a popover lies. */
export type PopoverPosition = 'top' | 'right' | 'bottom' | 'left';

/** Origins that lay the popover over its anchor instead of beside it give no position. */
export function getPopoverPosition(
  anchorOrigin: Origin,
  transformOrigin: Origin,
): PopoverPosition | undefined {
  const allowed = getAllowedPopoverPositions(transformOrigin);
  if (allowed.length < 2) return allowed[0];
  return allowed.find((side) => side === anchorOrigin.vertical || side === anchorOrigin.horizontal);
}

/** An edge of the popover can touch the anchor from the opposite side only. */
function getAllowedPopoverPositions({ vertical, horizontal }: Origin): PopoverPosition[] {
  const allowed: PopoverPosition[] = [];
  if (vertical === 'top') allowed.push('bottom');
  if (vertical === 'bottom') allowed.push('top');
  if (horizontal === 'left') allowed.push('right');
  if (horizontal === 'right') allowed.push('left');
  return allowed;
}
