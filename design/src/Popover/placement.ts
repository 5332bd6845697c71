import { getOffsetLeft, getOffsetTop, type Origin, type Size } from './origin';
import { arrowWidth } from './popoverArrow';
import { getPopoverPosition } from './popoverPosition';

export interface PlacementOptions {
  /** The point of the anchor onto which the panel is put. */
  anchorOrigin: Origin;
  /** The point of the panel that is put there. */
  transformOrigin: Origin;
  /** The least distance between the panel and the window's edges. */
  marginThreshold: number;
  /** The gap between the anchor and the panel. */
  popoverMargin: number;
  /** The least distance between the arrow's base and the ends of the panel's edge. */
  arrowMargin: number;
}

interface Measures {
  panel: Size;
  anchor: Size & { top: number; left: number };
  window: Size;
  /** The distance from the panel's top to the middle of the part that aligns with the anchor; 0 if there is none. */
  contentAnchorOffset: number;
}

interface Placement {
  top: number;
  left: number;
  /** The panel's point that lies on the anchor's, measured from the panel's top left corner. */
  transformOrigin: { x: number; y: number };
  /** Where the arrow's base begins along the panel's edge. */
  arrowOffset: number;
}

/** Puts a panel beside its anchor and slides it into the window, away from its anchor if need be. */
export function getPositioningStyle(
  { anchorOrigin, transformOrigin, marginThreshold, popoverMargin, arrowMargin }: PlacementOptions,
  { panel, anchor, window, contentAnchorOffset }: Measures,
): Placement {
  const position = getPopoverPosition(anchorOrigin, transformOrigin);
  const gap = { top: 0, right: 0, bottom: 0, left: 0, ...(position && { [position]: popoverMargin }) };

  const anchorPoint = {
    y: anchor.top + (contentAnchorOffset ? anchor.height / 2 : getOffsetTop(anchor, anchorOrigin)),
    x: anchor.left + getOffsetLeft(anchor, anchorOrigin),
  };
  const top = slideInside(
    anchorPoint.y - getOffsetTop(panel, transformOrigin) - contentAnchorOffset - gap.top + gap.bottom,
    panel.height,
    window.height,
    marginThreshold,
  );
  const left = slideInside(
    anchorPoint.x - getOffsetLeft(panel, transformOrigin) - gap.left + gap.right,
    panel.width,
    window.width,
    marginThreshold,
  );

  const x = anchorPoint.x - left;
  const y = anchorPoint.y - top;
  const [tip, edge] = position === 'left' || position === 'right' ? [y, panel.height] : [x, panel.width];
  return {
    top,
    left,
    transformOrigin: { x, y },
    arrowOffset: Math.min(Math.max(tip - arrowWidth / 2, arrowMargin), edge - arrowWidth - arrowMargin),
  };
}

function slideInside(start: number, length: number, end: number, margin: number): number {
  if (start < margin) return margin;
  return Math.min(start, end - margin - length);
}
