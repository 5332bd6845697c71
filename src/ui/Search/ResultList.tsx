import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import { styledWith } from '#design/styleProps';
import { theme } from '#design/theme';
import { LinearProgress } from '#shared/components/LinearProgress';
import { useSearchContext } from './SearchContext';

const Separator = styledWith('div')({
  position: 'relative',
  flex: 'none',
  height: 1,
  background: theme.colors.spotBackground[0],
});

const List = styledWith('div')({ maxHeight: 350, overflow: 'auto' });

/** A row that only tells something. */
export const NonInteractiveItem = styledWith('div')({
  padding: `${theme.space[2]}px ${theme.space[2]}px`,
  '&:not(:last-of-type)': { borderBottom: `1px solid ${theme.colors.spotBackground[0]}` },
});

const InteractiveItem = styledWith(NonInteractiveItem)<{ isActive: boolean }>(
  {
    cursor: 'pointer',
    '&:hover, &:focus': { background: theme.colors.spotBackground[0] },
  },
  // Stands out from the row on which the pointer happens to rest.
  ({ isActive }) => isActive && { '&, &:hover': { background: theme.colors.spotBackground[1] } },
);

type ResultListProps<Item> = {
  items: readonly Item[];
  /** Something more may come. */
  isLoading: boolean;
  /** Stands above the items, and can't be picked. */
  ExtraTopComponent?: ReactNode;
  getKey(item: Item): string;
  render(item: Item): ReactNode;
  onPick(item: Item): void;
  onBack(): void;
};

/** A list that the keyboard walks through while the focus stays in the text field. */
export function ResultList<Item>(props: ResultListProps<Item>) {
  const { items, onPick, onBack } = props;
  const { isUserInteractionPaused } = useSearchContext();
  const [position, setPosition] = useState(0);
  const activePosition = position < items.length ? position : 0;
  const activeRow = useRef<HTMLDivElement>(null);

  function pick(item: Item) {
    setPosition(0);
    onPick(item);
  }

  const handleKey = useEffectEvent((event: KeyboardEvent) => {
    switch (event.key) {
      case 'Escape':
        onBack();
        return;
      case 'Enter': {
        const item = items[activePosition];
        if (item) pick(item);
        break;
      }
      case 'ArrowUp':
      case 'ArrowDown': {
        const step = event.key === 'ArrowUp' ? -1 : 1;
        if (items.length > 0) setPosition((activePosition + step + items.length) % items.length);
        break;
      }
      default:
        return;
    }
    event.preventDefault();
    event.stopPropagation();
  });

  useEffect(() => {
    if (isUserInteractionPaused) return;
    const listener = (event: KeyboardEvent) => handleKey(event);
    window.addEventListener('keydown', listener, { capture: true });
    return () => window.removeEventListener('keydown', listener, { capture: true });
  }, [isUserInteractionPaused]);

  useEffect(() => {
    activeRow.current?.scrollIntoView({ block: 'nearest' });
  });

  return (
    <>
      <Separator>{props.isLoading && <LinearProgress transparentBackground absolute />}</Separator>
      <List role="menu">
        {props.ExtraTopComponent}
        {items.map((item, index) => (
          <InteractiveItem
            key={props.getKey(item)}
            ref={index === activePosition ? activeRow : undefined}
            role="menuitem"
            isActive={index === activePosition}
            onClick={() => pick(item)}
          >
            {props.render(item)}
          </InteractiveItem>
        ))}
      </List>
    </>
  );
}
