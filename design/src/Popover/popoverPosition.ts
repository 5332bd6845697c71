import type { Side } from '../system/sides';
import type { Origin } from './origin';

/** The side of the anchor on which a popover lies; none for origins that lay it over the anchor. */
export function getPopoverPosition(anchorOrigin: Origin, transformOrigin: Origin): Side | undefined {
  const allowed = getAllowedPopoverPositions(transformOrigin);
  if (allowed.length < 2) return allowed[0];
  return allowed.find((side) => side === anchorOrigin.vertical || side === anchorOrigin.horizontal);
}

/** A popover whose own origin is at its top edge can only be below the anchor, and so on for the other edges. */
function getAllowedPopoverPositions({ vertical, horizontal }: Origin): Side[] {
  const allowed: Side[] = [];
  if (vertical === 'top') allowed.push('bottom');
  if (vertical === 'bottom') allowed.push('top');
  if (horizontal === 'left') allowed.push('right');
  if (horizontal === 'right') allowed.push('left');
  return allowed;
}
