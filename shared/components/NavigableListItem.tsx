import type { ComponentProps } from 'react';
import { type RunItem, useKeyboardArrowsNavigation } from './KeyboardArrowsNavigation';
import { ListItem } from './ListItem';

interface NavigableListItemProps
  extends Omit<ComponentProps<typeof ListItem>, 'id' | 'ref' | 'isActive' | 'onClick'> {
  index: number;
  /** What a click does, and Enter while the row is highlighted. Keep it the same between draws. */
  onRun: RunItem;
}

/** A row of a list that is walked through with the arrow keys. */
export function NavigableListItem({ index, onRun, ...rest }: NavigableListItemProps) {
  const { id, isActive, scrollIntoViewIfActive } = useKeyboardArrowsNavigation({ index, onRun });
  return <ListItem {...rest} id={id} ref={scrollIntoViewIfActive} isActive={isActive} onClick={onRun} />;
}
