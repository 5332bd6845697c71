import type { ReactNode } from 'react';
import { Box } from '#design/Box';
import { BasicTable, type TableLayoutProps } from './BasicTable';
import type { FetchStatus } from './fetching';
import { getPagerPosition, type PagerPosition } from './pages';
import { ServerSidePager } from './ServerSidePager';
import { StyledPanel } from './StyledTable';

interface ServersideTableProps<Row> extends TableLayoutProps<Row> {
  nextPage?: () => void;
  prevPage?: () => void;
  pagination?: { pagerPosition?: PagerPosition };
  serversideSearchPanel?: ReactNode;
  fetchStatus?: FetchStatus;
}

/** A table whose rows are searched, sorted and paged elsewhere. */
export function ServersideTable<Row>({
  nextPage,
  prevPage,
  pagination,
  serversideSearchPanel,
  fetchStatus,
  ...table
}: ServersideTableProps<Row>) {
  const { showTopPager, showBottomPager, showBothPager } = getPagerPosition(
    pagination?.pagerPosition,
    table.data.length,
  );
  const pager = (
    <ServerSidePager nextPage={nextPage} prevPage={prevPage} isLoading={fetchStatus === 'loading'} />
  );
  return (
    <>
      <StyledPanel>
        <Box flex={1}>{serversideSearchPanel}</Box>
        {(showTopPager || showBothPager) && pager}
      </StyledPanel>
      <BasicTable {...table} />
      {(showBottomPager || showBothPager) && <Box mt={2}>{pager}</Box>}
    </>
  );
}
