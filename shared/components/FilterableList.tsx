import { type ChangeEvent, type ComponentType, useState } from 'react';
import { Input } from '#design/Input';
import { styledWith } from '#design/styleProps';
import { theme } from '#design/theme';
import { useHighlightAttributes } from './KeyboardArrowsNavigation';
import { LongList } from './LongList';

const SearchField = styledWith(Input)({
  height: 34,
  marginBottom: theme.space[2],
  background: 'inherit',
  '& input': { ...theme.typography.body2, borderRadius: theme.radii[5], background: 'inherit' },
});

interface FilterableListProps<Item extends object> {
  items: readonly Item[];
  /** The field that a search looks at. */
  filterBy: keyof Item & string;
  placeholder?: string;
  /** Draws a row; `index` is its place among the rows that are shown. */
  Node: ComponentType<{ item: Item; index: number }>;
  /** How high the rows may get before they scroll below the field. */
  maxHeight?: string;
  /** Gets the text of the search field, as typed. */
  onFilterChange?(filter: string): void;
}

/** A list below a field that narrows it. */
export function FilterableList<Item extends object>({
  items,
  filterBy,
  placeholder,
  Node,
  maxHeight,
  onFilterChange,
}: FilterableListProps<Item>) {
  const [filter, setFilter] = useState('');
  const searched = filter.trim().toLocaleLowerCase();
  const shown = [...items.entries()].filter(([, item]) =>
    String(item[filterBy]).toLocaleLowerCase().includes(searched),
  );

  function handleChange({ target }: ChangeEvent<HTMLInputElement>) {
    onFilterChange?.(target.value);
    setFilter(target.value);
  }

  return (
    <>
      <SearchField
        role="searchbox"
        placeholder={placeholder}
        autoFocus
        value={filter}
        onChange={handleChange}
        {...useHighlightAttributes()}
      />
      <LongList items={shown} Node={Node} maxHeight={maxHeight} />
    </>
  );
}
