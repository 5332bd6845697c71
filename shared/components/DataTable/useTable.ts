import { useState } from 'react';
import type { DataTableProps, TableColumn } from './tableInputs';
import { getInitialState, oppositeDir, search, sortBy, takeNewRows, turnPages } from './tableState';

/** The state of one table, and what its user can do with it. */
export function useTable<Row extends object>(props: DataTableProps<Row>) {
  const { clientSearch, customSort, data, serversideProps } = props;
  const [state, setState] = useState(() => getInitialState(props));
  const [given, setGiven] = useState({ data, serversideProps });

  if (given.data !== data || given.serversideProps !== serversideProps) {
    setGiven({ data, serversideProps });
    setState(takeNewRows(state, props));
  }

  function onSort(column: TableColumn<Row>) {
    if (!customSort) setState(sortBy(column, state, props));
    else if (column.key) customSort.onSort({ fieldName: column.key, dir: oppositeDir(customSort.dir) });
  }

  function setSearchValue(searchValue: string) {
    setState(search(searchValue, state, props));
    clientSearch?.onSearchValueChange?.(searchValue);
  }

  return {
    ...props,
    state,
    setState,
    onSort,
    setSearchValue,
    nextPage: () => setState((latest) => turnPages(latest, 1)),
    prevPage: () => setState((latest) => turnPages(latest, -1)),
  };
}
