import { BasicTable, type SearchProps, type TableLayoutProps } from './BasicTable';
import { ClientSidePager } from './ClientSidePager';
import type { Fetching } from './fetching';
import { InputSearch } from './InputSearch';
import { getPagerPosition, type TablePagination } from './pages';
import { StyledPanel } from './StyledTable';

export interface PagedTableProps<Row> extends TableLayoutProps<Row>, SearchProps {
  nextPage(): void;
  prevPage(): void;
  pagination: TablePagination<Row>;
  fetching?: Fetching;
  isSearchable?: boolean;
}

/** A table that shows one page of its rows. */
export function PagedTable<Row>({
  nextPage,
  prevPage,
  pagination,
  fetching,
  isSearchable = false,
  searchValue,
  setSearchValue,
  data,
  ...table
}: PagedTableProps<Row>) {
  const { paginatedData, currentPage, pagerPosition } = pagination;
  const rows = paginatedData[currentPage] ?? [];
  const { showTopPager, showBottomPager, showBothPager } = getPagerPosition(pagerPosition, rows.length);
  const hasTopPager = showTopPager || showBothPager;
  const pager = { nextPage, prevPage, data, ...pagination };

  return (
    <>
      {(isSearchable || hasTopPager) && (
        <StyledPanel>
          {isSearchable && <InputSearch searchValue={searchValue} setSearchValue={setSearchValue} />}
          {hasTopPager && (
            <ClientSidePager
              {...pager}
              onFetchMore={fetching?.onFetchMore}
              fetchStatus={fetching?.fetchStatus}
            />
          )}
        </StyledPanel>
      )}
      <BasicTable {...table} data={rows} />
      {(showBottomPager || showBothPager) && (
        <StyledPanel>
          <ClientSidePager {...pager} />
        </StyledPanel>
      )}
    </>
  );
}
