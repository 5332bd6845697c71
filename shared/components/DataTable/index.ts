export { Cell, TextCell } from './Cells';
export { DataTable } from './DataTable';
export type { Fetching } from './fetching';
export { InputSearch } from './InputSearch';
export { match } from './match';
export type { DataTableProps, TableColumn } from './tableInputs';
