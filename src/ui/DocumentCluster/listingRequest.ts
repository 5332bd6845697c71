import type { IncludedResourceMode, ResourceListParams } from '#shared/components/UnifiedResources';
import type { DocumentClusterQueryParams, DocumentClusterResourceKind } from '../services/documents/document';

/** Joins the query that the tab remembers with the user's preferences, as the view takes them. */
export function toListParams(
  { resourceKinds, sort, search, advancedSearchEnabled, statuses }: DocumentClusterQueryParams,
  preferences: Pick<ResourceListParams, 'pinnedOnly' | 'includedResourceMode'>,
): ResourceListParams {
  return {
    kinds: resourceKinds,
    sort,
    ...preferences,
    search: advancedSearchEnabled ? '' : search,
    query: advancedSearchEnabled ? search : '',
    statuses,
  };
}

export function toQueryParams({
  kinds,
  sort,
  search,
  query,
  statuses = [],
}: ResourceListParams): DocumentClusterQueryParams {
  return {
    resourceKinds: kinds as DocumentClusterResourceKind[],
    sort,
    search: search || query,
    advancedSearchEnabled: query !== '',
    statuses,
  };
}

/** How the daemon is asked for resources that the user could request, instead of the others or beside them. */
export function getRequestableResourcesParams(mode: IncludedResourceMode | undefined) {
  return { searchAsRoles: mode === 'requestable', includeRequestable: mode === 'all' || mode === 'none' };
}
