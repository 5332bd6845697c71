import { type ReactNode, useRef } from 'react';
import { useEntryKeys } from '#design/Menu';
import { styledWith } from '#design/styleProps';
import { theme } from '#design/theme';

const List = styledWith('ul')({
  minWidth: 280,
  margin: 0,
  padding: 0,
  listStyle: 'none',
  background: theme.colors.levels.elevated,
});

/** A plain list of actions, for a popover. */
export function Menu({ children }: { children: ReactNode }) {
  const list = useRef<HTMLUListElement>(null);
  useEntryKeys(list, true);
  return (
    <List ref={list} role="menu">
      {children}
    </List>
  );
}

/** A line between groups of actions. */
export const Separator = styledWith('hr')({
  height: 1,
  margin: 0,
  border: 'none',
  background: theme.colors.spotBackground[0],
});
