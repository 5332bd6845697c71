import { Fragment } from 'react';
import { pressLikeButton } from '#design/pressLikeButton';
import { Cell, TextCell } from './Cells';
import { EmptyIndicator, LoadingIndicator } from './indicatorRows';
import type { DataTableProps } from './tableInputs';

interface TableRowsProps<Row extends object> {
  rows: readonly Row[];
  table: DataTableProps<Row>;
}

/** The content of a table's body: its rows, or an indicator that they are loading or that there are none. */
export function TableRows<Row extends object>({ rows, table }: TableRowsProps<Row>) {
  const { columns, fetching, infiniteScrollProps, row: settings } = table;
  if (fetching?.fetchStatus === 'loading' && !fetching.disableLoadingIndicator) {
    return <LoadingIndicator columnCount={columns.length} />;
  }
  if (rows.length === 0) {
    if (infiniteScrollProps?.fetchStatus === 'loading') return null;
    const { emptyText, emptyHint, emptyButton, hideEmptyIcon } = table;
    return (
      <EmptyIndicator
        emptyText={emptyText}
        emptyHint={emptyHint}
        emptyButton={emptyButton}
        columnCount={columns.length}
        hideIcon={hideEmptyIcon}
      />
    );
  }
  return rows.map((row, index) => (
    <Fragment key={settings?.getKey?.(row) ?? index}>
      <TableRow row={row} table={table} />
      {settings?.renderAfter?.(row)}
    </Fragment>
  ));
}

function TableRow<Row extends object>({
  row,
  table: { columns, row: settings },
}: {
  row: Row;
  table: DataTableProps<Row>;
}) {
  const onClick = settings?.onClick;
  const action = onClick && { onClick: () => onClick(row), onKeyDown: pressLikeButton, tabIndex: 0 };

  return (
    <tr {...action} style={{ cursor: onClick && 'pointer', ...settings?.getStyle?.(row) }}>
      {settings?.customRow?.(row) ??
        columns
          .filter(({ isNonRender }) => !isNonRender)
          .map(({ key, altKey, render }) => (
            <Fragment key={key ?? altKey}>
              {render ? render(row) : key ? <TextCell data={row[key]} /> : <Cell />}
            </Fragment>
          ))}
    </tr>
  );
}
