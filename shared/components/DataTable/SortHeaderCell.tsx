import { ChevronDown, ChevronsVertical, ChevronUp } from '#design/Icon';
import { styledWith } from '#design/styleProps';
import { theme } from '#design/theme';
import type { SortDir } from './sortAndFilter';
import type { DataTableProps, SortRequest, TableColumn } from './tableInputs';
import { oppositeDir } from './tableState';

const SortButton = styledWith('button')({
  display: 'inline-flex',
  alignItems: 'center',
  gap: theme.space[1],
  padding: 0,
  border: 0,
  borderRadius: theme.radii[1],
  background: 'none',
  color: 'inherit',
  font: 'inherit',
  cursor: 'pointer',
  '&:focus-visible': { outline: '1px solid', outlineOffset: 2 },
});

interface SortHeaderCellProps<Row extends object> {
  column: TableColumn<Row>;
  serversideProps?: DataTableProps<Row>['serversideProps'];
  /** The direction in which the column sorts the table, if it does. */
  dir?: SortDir;
  text: string;
  onClick(column: TableColumn<Row>): void;
}

/** A header that sorts the table, or asks its server to do so. */
export function SortHeaderCell<Row extends object>({
  column,
  serversideProps,
  dir,
  text,
  onClick,
}: SortHeaderCellProps<Row>) {
  const sortDir = serversideProps ? sortDirOf(column, serversideProps.sort) : dir;

  function handleClick() {
    if (!serversideProps) onClick(column);
    else if (column.key) {
      serversideProps.setSort({ fieldName: column.key, dir: oppositeDir(serversideProps.sort?.dir) });
    }
  }

  return (
    <th aria-sort={sortDir && (sortDir === 'ASC' ? 'ascending' : 'descending')}>
      <SortButton type="button" onClick={handleClick}>
        {text}
        <SortIndicator sortDir={sortDir} />
      </SortButton>
    </th>
  );
}

/** The direction in which the table's caller sorts by a column, if it does. */
export function sortDirOf<Row extends object>(
  { key }: TableColumn<Row>,
  sort: SortRequest<Row> | undefined,
): SortDir | undefined {
  return sort && sort.fieldName === key ? sort.dir : undefined;
}

export function SortIndicator({ sortDir }: { sortDir?: SortDir }) {
  if (sortDir === 'DESC') return <ChevronDown size={12} title="sort items desc" />;
  if (sortDir === 'ASC') return <ChevronUp size={12} title="sort items asc" />;
  return <ChevronsVertical size={12} title="sort items" />;
}
