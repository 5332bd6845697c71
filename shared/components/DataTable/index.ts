export { Cell, TextCell } from './Cells';
export { DataTable } from './DataTable';
export { InputSearch } from './InputSearch';
export { type FieldMatcher, match } from './match';
export type { PagedTableProps } from './PagedTable';
export type { DataTableProps, Fetching, FetchStatus, SortRequest, TableColumn } from './tableInputs';
