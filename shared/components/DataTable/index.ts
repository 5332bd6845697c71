export { Cell, TextCell } from './Cells';
export { DataTable } from './DataTable';
export type { Fetching, FetchStatus } from './fetching';
export { InputSearch } from './InputSearch';
export { type FieldMatcher, match } from './match';
export type { PagedTableProps } from './PagedTable';
export type { DataTableProps, SortRequest, TableColumn } from './tableInputs';
