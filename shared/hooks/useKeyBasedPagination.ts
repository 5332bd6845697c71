import { useEffect, useLayoutEffect, useState } from 'react';
import { type FetchPage, KeyBasedPagination, type PageSizes } from '#shared/libs/keyBasedPagination';
import { useStore } from './useStore';

/** A list that is loaded page by page as long as the view is there. Its operations never change. */
export function useKeyBasedPagination<Item>(fetchFunc: FetchPage<Item>, sizes: PageSizes) {
  const [pagination] = useState(() => new KeyBasedPagination(fetchFunc, sizes));
  useLayoutEffect(() => {
    pagination.fetchFunc = fetchFunc;
  }, [pagination, fetchFunc]);
  useEffect(() => pagination.cancel, [pagination]);

  const { fetch, clear } = pagination;
  return { ...useStore(pagination).state, fetch, clear };
}

/** The resources of a cluster. */
export function useUnifiedResourcesFetch<Item>(fetchFunc: FetchPage<Item>) {
  return useKeyBasedPagination(fetchFunc, { initialFetchSize: 48, fetchMoreSize: 24 });
}

/** The servers that stand in front of one resource. */
export function useResourceServersFetch<Item>(fetchFunc: FetchPage<Item>) {
  return useKeyBasedPagination(fetchFunc, { initialFetchSize: 20, fetchMoreSize: 10 });
}
