import { observeElementRect, useVirtualizer } from '@tanstack/react-virtual';
import { type RefObject, useLayoutEffect, useState } from 'react';

interface Lines {
  count: number;
  /** What a line is likely to measure. */
  lineHeight: number;
  /** Between two lines. */
  gap?: number;
  /** How many lines beyond the visible ones are drawn, so that a quick scroll finds them. */
  overscan: number;
  getLineKey?(index: number): string | number;
}

interface VisibleLines {
  first: number;
  /** The first line after those to draw. */
  end: number;
  /** The heights that the lines before and after would take. */
  before: number;
  after: number;
  /** For lines whose height differs: the `ref` of each, which carries its number as `data-index`. */
  measureLine(line: Element | null): void;
  /** Drawn or not, the first line that the user sees. */
  firstInSight: number;
  scrollToLine(index: number): void;
}

/**
 * Tells which lines of a long list to draw: those in sight. The list lies in an element that scrolls, with or without
 * other things above it.
 */
export function useVisibleLines(
  list: RefObject<HTMLElement | null>,
  { count, lineHeight, gap = 0, overscan, getLineKey }: Lines,
): VisibleLines {
  const [scroller, setScroller] = useState<HTMLElement | null>(null);
  const [scrollMargin, setScrollMargin] = useState(0);

  useLayoutEffect(() => setScroller(findScroller(list.current)), [list]);
  useLayoutEffect(() => {
    if (scroller?.offsetParent && list.current) setScrollMargin(getDistance(scroller, list.current));
  });

  const virtualizer = useVirtualizer({
    count,
    gap,
    overscan,
    scrollMargin,
    getScrollElement: () => scroller,
    estimateSize: () => lineHeight,
    ...(getLineKey && { getItemKey: getLineKey }),
    // A hidden list keeps its lines, so that it is back at once.
    observeElementRect: (instance, report) =>
      observeElementRect(instance, (rect) => {
        if (rect.height > 0) report(rect);
      }),
  });

  const lines = virtualizer.getVirtualItems();
  const [first, last] = [lines.at(0), lines.at(-1)];
  return {
    first: first?.index ?? 0,
    end: last ? last.index + 1 : 0,
    before: first ? first.start - scrollMargin : 0,
    after: last ? virtualizer.getTotalSize() - (last.end - scrollMargin) : 0,
    measureLine: virtualizer.measureElement,
    firstInSight: virtualizer.range?.startIndex ?? 0,
    scrollToLine: (index) => virtualizer.scrollToIndex(index, { align: 'start' }),
  };
}

function findScroller(element: HTMLElement | null): HTMLElement | null {
  const parent = element?.parentElement ?? null;
  if (!parent || /auto|scroll/.test(getComputedStyle(parent).overflowY)) return parent;
  return findScroller(parent);
}

/** From the top of what scrolls to the top of the list. */
function getDistance(scroller: HTMLElement, list: HTMLElement): number {
  return Math.round(
    list.getBoundingClientRect().top - scroller.getBoundingClientRect().top + scroller.scrollTop,
  );
}
