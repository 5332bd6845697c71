import { useLayoutEffect, useRef } from 'react';
import { styledWith } from '#design/styleProps';
import { theme } from '#design/theme';
import { useVisibleLines } from '#shared/hooks/useVisibleLines';
import { useWidthRule } from '#shared/hooks/useWidthRule';
import { CARD_HEIGHT } from './CardLayout';
import { LoadingCard } from './LoadingCard';
import { LoadingSkeleton } from './LoadingSkeleton';
import { ResourceCard } from './ResourceCard';
import type { ResourceViewProps } from './resourceViewProps';

const GAP = theme.space[2];
const MIN_CARD_WIDTH = 400;

function countColumns(width: number): number {
  return Math.max(1, Math.floor((width + GAP) / (MIN_CARD_WIDTH + GAP)));
}

const Grid = styledWith('div')({ display: 'grid', gap: GAP });

/** Keeps the room of cards that are not drawn. */
const Spacer = styledWith('div')({ gridColumn: '1 / -1' });

/** Resources as a grid of cards. */
export function CardsView({
  mappedResources,
  pinnedResources,
  selectedResources,
  isProcessing,
  ...actions
}: ResourceViewProps) {
  const list = useRef<HTMLDivElement>(null);
  const columns = useWidthRule(list, countColumns, 1);
  const { first, end, before, after, firstInSight, scrollToLine } = useVisibleLines(list, {
    count: Math.ceil(mappedResources.length / columns),
    lineHeight: CARD_HEIGHT,
    gap: GAP,
    overscan: 4,
  });

  // Another number of columns moves all cards: the one at the top stays there.
  const top = useRef({ columns, card: 0 });
  useLayoutEffect(() => {
    const { columns: previousColumns, card } = top.current;
    if (columns !== previousColumns && card > 0) scrollToLine(Math.floor(card / columns));
    else top.current.card = firstInSight * columns;
    top.current.columns = columns;
  });

  return (
    <Grid ref={list} style={{ gridTemplateColumns: `repeat(${columns}, minmax(0, 1fr))` }}>
      {before > 0 && <Spacer style={{ height: before - GAP }} />}
      {mappedResources.slice(first * columns, end * columns).map(({ key, item, ...resource }) => (
        <ResourceCard
          key={key}
          resourceKey={key}
          viewItem={item}
          pinned={pinnedResources.has(key)}
          selected={selectedResources.has(key)}
          {...resource}
          {...actions}
        />
      ))}
      {after > 0 && <Spacer style={{ height: after - GAP }} />}
      {isProcessing && <LoadingSkeleton count={24} Element={LoadingCard} />}
    </Grid>
  );
}
