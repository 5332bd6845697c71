import { useEffect, useLayoutEffect, useState } from 'react';
import { type FetchPage, KeyBasedPagination, type PageSizes } from '#shared/libs/keyBasedPagination';
import { useStore } from './useStore';

/**
 * A list that is loaded page by page as long as the view is there. Another function lists something else: pass the same
 * one as long as its inputs are the same.
 */
export function useKeyBasedPagination<Item>(fetchFunc: FetchPage<Item>, sizes: PageSizes) {
  const [pagination] = useState(() => new KeyBasedPagination(fetchFunc, sizes));
  useLayoutEffect(() => pagination.replaceFetchFunc(fetchFunc), [pagination, fetchFunc]);
  useEffect(() => pagination.cancel, [pagination]);

  return { ...useStore(pagination).state, fetch: pagination.fetch };
}

/** The resources of a cluster. */
export function useUnifiedResourcesFetch<Item>(fetchFunc: FetchPage<Item>) {
  return useKeyBasedPagination(fetchFunc, { initialFetchSize: 48, fetchMoreSize: 24 });
}

/** The servers that stand in front of one resource. */
export function useResourceServersFetch<Item>(fetchFunc: FetchPage<Item>) {
  return useKeyBasedPagination(fetchFunc, { initialFetchSize: 20, fetchMoreSize: 10 });
}
