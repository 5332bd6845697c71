import { type UseQueryResult, useQueries } from '@tanstack/react-query';
import type { RootClusterUri } from '#common/uri/routing';
import type { AccessRequest } from '#gen/varnek/lib/orvane/v1/access_request';
import { useAppContext } from '../hooks/useAppContext';
import { useCluster } from '../hooks/useCluster';

/** The details of a request as far as they are known; one that is neither loading nor there has failed. */
export type AssumedRequest = Pick<UseQueryResult<AccessRequest>, 'isLoading' | 'isSuccess' | 'data'>;

const none: string[] = [];

/** The access requests that the user has assumed in a cluster, by their ids. Each is loaded once for all views. */
export function useAssumedRequests(
  rootClusterUri: RootClusterUri | undefined,
): ReadonlyMap<string, AssumedRequest> {
  const { zeqd } = useAppContext();
  const cluster = useCluster(rootClusterUri);
  const ids = cluster?.loggedInUser?.activeRequests ?? none;
  const queries = useQueries({
    queries: ids.map((accessRequestId) => ({
      queryKey: ['assumedAccessRequests', rootClusterUri, accessRequestId],
      staleTime: Number.POSITIVE_INFINITY,
      enabled: cluster?.connected ?? false,
      async queryFn() {
        const clusterUri = rootClusterUri ?? '';
        const { response } = await zeqd.getAccessRequest({ clusterUri, accessRequestId });
        if (!response.request) throw new Error(`The access request ${accessRequestId} has no details.`);
        return response.request;
      },
    })),
  });
  return new Map(ids.flatMap((id, index) => (queries[index] ? [[id, queries[index]]] : [])));
}

/** The roles that the requests grant; in place of unknown ones the request's id. */
export function getAssumedRoles(requests: ReadonlyMap<string, AssumedRequest>): string {
  return [...requests]
    .map(([id, { isLoading, data }]) => {
      if (isLoading) return '';
      return data ? data.roles.join(', ') : id;
    })
    .filter(Boolean)
    .join(', ');
}
