import { useEffect, useLayoutEffect, useState } from 'react';
import { type FetchPage, KeyBasedPagination, type PageSizes } from '#shared/libs/keyBasedPagination';
import { useStore } from './useStore';

interface PaginationOptions<Item, DataKey extends string> extends Partial<PageSizes> {
  /** A new function restarts the list, so pass the same one as long as its inputs are the same. */
  fetchFunc: FetchPage<Item, DataKey>;
  /** The field of a response that holds its items. */
  dataKey?: DataKey;
}

/** A list that is loaded page by page while the view is mounted. */
export function useKeyBasedPagination<Item, DataKey extends string = 'agents'>({
  fetchFunc,
  dataKey,
  initialFetchSize = 30,
  fetchMoreSize = 20,
}: PaginationOptions<Item, DataKey>) {
  const [pagination] = useState(
    () => new KeyBasedPagination(fetchFunc, { initialFetchSize, fetchMoreSize }, dataKey),
  );
  useLayoutEffect(() => pagination.replaceFetchFunc(fetchFunc), [pagination, fetchFunc]);
  useEffect(() => pagination.cancel, [pagination]);

  const { fetch, clear, updateFetchedResources } = pagination;
  return { ...useStore(pagination).state, fetch, clear, updateFetchedResources };
}

export const INITIAL_FETCH_SIZE = 48;

/** The resources of a cluster. */
export function useUnifiedResourcesFetch<Item>(fetchFunc: FetchPage<Item>) {
  return useKeyBasedPagination({ fetchFunc, initialFetchSize: INITIAL_FETCH_SIZE, fetchMoreSize: 24 });
}

/** The servers through which a resource is reached. */
export function useResourceServersFetch<Item>(fetchFunc: FetchPage<Item>) {
  return useKeyBasedPagination({ fetchFunc, initialFetchSize: 20, fetchMoreSize: 10 });
}
