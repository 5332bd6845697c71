import type { CSSObject } from '@emotion/react';
import { type ComponentProps, useRef } from 'react';
import { type Origin, Popover, type PopoverProps } from '../Popover';
import { styledWith } from '../styleProps';
import { theme } from '../theme';
import { useEntryKeys } from './useEntryKeys';

const MenuList = styledWith('div')<{ menuListCss?: CSSObject }>(
  {
    position: 'relative',
    // Keeps its own height, so that a panel that is too low for it scrolls.
    alignSelf: 'flex-start',
    flexGrow: 1,
    maxHeight: 'calc(100% - 96px)',
    padding: 0,
    borderRadius: theme.radii[2],
    outline: 'none',
    overflowX: 'hidden',
    overflowY: 'auto',
    background: theme.colors.levels.elevated,
    boxShadow: theme.boxShadow[0],
  },
  ({ menuListCss }) => menuListCss,
);

const bottomRight: Origin = { vertical: 'bottom', horizontal: 'right' };
const topRight: Origin = { vertical: 'top', horizontal: 'right' };

export interface MenuProps extends PopoverProps {
  menuListCss?: CSSObject;
  menuListProps?: Omit<ComponentProps<typeof MenuList>, 'menuListCss' | 'ref'>;
  /** Gives the list the focus when the menu opens. */
  autoFocus?: boolean;
}

/**
 * A list of entries to choose from. It opens over its anchor, with the first entry level with the anchor, or below the
 * anchor with `getContentAnchorEl={null}`.
 */
export function Menu({
  menuListCss,
  menuListProps,
  autoFocus = false,
  onEntering,
  children,
  ...popover
}: MenuProps) {
  const list = useRef<HTMLDivElement>(null);
  useEntryKeys(list, popover.open);

  function enter(panel: HTMLElement) {
    if (autoFocus) list.current?.focus();
    onEntering?.(panel);
  }

  return (
    <Popover
      anchorOrigin={bottomRight}
      transformOrigin={topRight}
      getContentAnchorEl={() => list.current?.firstElementChild}
      trapFocus
      {...popover}
      onEntering={enter}
    >
      <MenuList ref={list} role="menu" tabIndex={-1} menuListCss={menuListCss} {...menuListProps}>
        {children}
      </MenuList>
    </Popover>
  );
}
