import type { CSSProperties, ReactNode } from 'react';
import { InputSearch } from './InputSearch';
import { StyledPanel, StyledTable } from './StyledTable';

/** The properties that every layout of a table gets. */
export interface TableLayoutProps<Row> {
  data: readonly Row[];
  renderHeaders(): ReactNode;
  renderBody(rows: readonly Row[]): ReactNode;
  className?: string;
  style?: CSSProperties;
}

export function BasicTable<Row>({
  data,
  renderHeaders,
  renderBody,
  className,
  style,
}: TableLayoutProps<Row>) {
  return (
    <StyledTable className={className} style={style}>
      {renderHeaders()}
      {renderBody(data)}
    </StyledTable>
  );
}

export interface SearchProps {
  searchValue: string;
  setSearchValue(searchValue: string): void;
}

export function SearchableBasicTable<Row>({
  searchValue,
  setSearchValue,
  style,
  ...table
}: TableLayoutProps<Row> & SearchProps) {
  return (
    <>
      <StyledPanel>
        <InputSearch searchValue={searchValue} setSearchValue={setSearchValue} />
      </StyledPanel>
      <BasicTable {...table} style={{ ...style, borderTopLeftRadius: 0, borderTopRightRadius: 0 }} />
    </>
  );
}
