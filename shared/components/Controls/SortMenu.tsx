import { useRef, useState } from 'react';
import { ButtonBorder } from '#design/Button';
import { Check, ChevronDown, SortAscending, SortDescending } from '#design/Icon';
import { Menu, MenuItem, MenuItemSectionLabel } from '#design/Menu';

export type SortOrder = 'ASC' | 'DESC';

export interface SortItem {
  key: string;
  label: string;
  /** What the button says. */
  ascendingLabel: string;
  descendingLabel: string;
  /** What the entries of the order say. */
  ascendingOptionLabel: string;
  descendingOptionLabel: string;
}

interface SortMenuProps {
  items: SortItem[];
  selectedKey: string;
  selectedOrder: SortOrder;
  onChange(key: string, order: SortOrder): void;
}

/** Chooses by what a list is sorted, and in which order. */
export function SortMenu({ items, selectedKey, selectedOrder, onChange }: SortMenuProps) {
  const button = useRef<HTMLButtonElement>(null);
  const [isOpen, setIsOpen] = useState(false);
  const selected = items.find(({ key }) => key === selectedKey);
  const isAscending = selectedOrder === 'ASC';

  const entry = (text: string | undefined, isSelected: boolean, key: string, order: SortOrder) => (
    <MenuItem
      key={text}
      role="menuitemradio"
      aria-checked={isSelected}
      px={2}
      gap={2}
      onClick={() => {
        setIsOpen(false);
        onChange(key, order);
      }}
    >
      <Check size="small" style={{ visibility: isSelected ? 'visible' : 'hidden' }} />
      {text}
    </MenuItem>
  );

  return (
    <>
      <ButtonBorder
        ref={button}
        size="small"
        textTransform="none"
        aria-label="Sort by"
        aria-haspopup="menu"
        style={{ whiteSpace: 'nowrap' }}
        onClick={() => setIsOpen(true)}
      >
        {isAscending ? <SortAscending mr={1} size="small" /> : <SortDescending mr={1} size="small" />}
        {(isAscending ? selected?.ascendingLabel : selected?.descendingLabel) ?? selectedKey}
        <ChevronDown ml={1} size="small" color="text.slightlyMuted" />
      </ButtonBorder>
      <Menu
        open={isOpen}
        onClose={() => setIsOpen(false)}
        anchorEl={() => button.current}
        getContentAnchorEl={null}
      >
        <MenuItemSectionLabel>Sort by</MenuItemSectionLabel>
        {items.map(({ key, label }) => entry(label, key === selectedKey, key, selectedOrder))}
        <MenuItemSectionLabel>Order</MenuItemSectionLabel>
        {entry(selected?.ascendingOptionLabel, isAscending, selectedKey, 'ASC')}
        {entry(selected?.descendingOptionLabel, !isAscending, selectedKey, 'DESC')}
      </Menu>
    </>
  );
}
