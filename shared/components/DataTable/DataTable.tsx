import { BasicTable, SearchableBasicTable } from './BasicTable';
import { PagedTable } from './PagedTable';
import { ServersideTable } from './ServersideTable';
import { SortHeaderCell, sortDirOf } from './SortHeaderCell';
import type { SortDir } from './sortAndFilter';
import { TableRows } from './TableRows';
import type { DataTableProps, TableBodyProps, TableColumn } from './tableInputs';
import { useTable } from './useTable';

/**
 * A table of records that searches, sorts and pages them, or leaves that to its caller:
 *
 *     <DataTable
 *       data={servers}
 *       columns={[
 *         { key: 'name', headerText: 'Name', isSortable: true },
 *         { altKey: 'connect', render: (server) => <Cell align="right">…</Cell> },
 *       ]}
 *       emptyText="No Servers Found"
 *       isSearchable
 *     />
 */
export function DataTable<Row extends object>(props: DataTableProps<Row>) {
  const { state, onSort, setSearchValue, nextPage, prevPage } = useTable(props);
  const { columns, customSort, serversideProps, fetching, pagination, isSearchable, className, style } =
    props;
  const { Body = PlainBody } = props;

  function shownDir(column: TableColumn<Row>): SortDir | undefined {
    if (customSort) return sortDirOf(column, customSort);
    const { sort } = state;
    return sort?.key && [column.key, column.altSortKey].includes(sort.key) ? sort.dir : undefined;
  }

  const headers = columns
    .filter(({ isNonRender }) => !isNonRender)
    .map((column) => {
      const { key, altKey, headerText = '', isSortable } = column;
      return isSortable ? (
        <SortHeaderCell
          key={key ?? altKey}
          column={column}
          serversideProps={serversideProps}
          dir={shownDir(column)}
          text={headerText}
          onClick={onSort}
        />
      ) : (
        <th key={key ?? altKey}>{headerText}</th>
      );
    });

  const layout = {
    className,
    style,
    data: state.data,
    renderHeaders: () => (
      <thead>
        <tr>{headers}</tr>
      </thead>
    ),
    renderBody: (rows: readonly Row[]) => (
      <Body rows={rows}>
        <TableRows rows={rows} table={props} />
      </Body>
    ),
  };
  const search = { searchValue: state.searchValue, setSearchValue };

  if (serversideProps) {
    return (
      <ServersideTable
        {...layout}
        nextPage={fetching?.onFetchNext}
        prevPage={fetching?.onFetchPrev}
        pagination={pagination}
        serversideSearchPanel={serversideProps.serversideSearchPanel}
        fetchStatus={fetching?.fetchStatus}
      />
    );
  }
  if (state.pagination) {
    const { CustomTable: Table = PagedTable } = state.pagination;
    return (
      <Table
        {...layout}
        {...search}
        nextPage={nextPage}
        prevPage={prevPage}
        pagination={state.pagination}
        fetching={fetching}
        isSearchable={isSearchable}
      />
    );
  }
  return isSearchable ? <SearchableBasicTable {...layout} {...search} /> : <BasicTable {...layout} />;
}

function PlainBody({ children }: TableBodyProps<unknown>) {
  return <tbody>{children}</tbody>;
}
