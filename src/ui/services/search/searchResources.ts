import { type ClusterUri, routing } from '#common/uri/routing';
import { offersAccessRequests } from '../accessRequests/offersAccessRequests';
import type { AppContext } from '../appContext';
import { ResourceSearchError } from '../resources/resourceSearchError';
import type { ResourceKindFilter, SearchedResource } from '../resources/resourcesService';
import { MAX_RANKED_RESULTS } from './rankResults';
import type { SearchFilter } from './searchResult';

export type Search = { search: string; filters: readonly SearchFilter[]; advancedSearchEnabled: boolean };

export type ResourceSearchOutcome = {
  results: SearchedResource[];
  /** One for each cluster that could not be searched. */
  errors: ResourceSearchError[];
  /** The text that was searched for. */
  search: string;
};

export type ResourceSearchMode = 'no-search' | 'preview' | 'full-search';

/** With filters alone a few resources show as a preview. Advanced queries show their results in a tab only. */
export function getResourceSearchMode({
  search,
  filters,
  advancedSearchEnabled,
}: Search): ResourceSearchMode {
  if (advancedSearchEnabled) return 'no-search';
  if (search.trim() !== '') return 'full-search';
  return filters.length > 0 ? 'preview' : 'no-search';
}

/** Asks all connected clusters at once. A cluster that fails doesn't hide what the others have found. */
export async function searchResources(context: AppContext, input: Search): Promise<ResourceSearchOutcome> {
  const { search } = input;
  const mode = getResourceSearchMode(input);
  if (mode === 'no-search') return { results: [], errors: [], search };

  const { clustersService, resourcesService } = context;
  const clusterUri = getClusterFilter(input.filters);
  const filters = getResourceTypeFilters(input.filters) as ResourceKindFilter[];
  const clusters = clustersService
    .getClusters()
    .filter(({ connected, uri }) => connected && (!clusterUri || uri === clusterUri));
  const outcomes = await Promise.allSettled(
    clusters.map(({ uri }) =>
      resourcesService.searchResources({
        clusterUri: routing.ensureClusterUri(uri),
        search,
        filters,
        limit: mode === 'preview' ? MAX_RANKED_RESULTS : 100,
        includeRequestable: offersAccessRequests(clustersService.findRootClusterByResource(uri)),
      }),
    ),
  );
  const errors = outcomes.flatMap((outcome) => (outcome.status === 'rejected' ? [outcome.reason] : []));
  const unexpected = errors.find((error) => !(error instanceof ResourceSearchError));
  if (unexpected) throw unexpected;
  return {
    results: outcomes.flatMap((outcome) => (outcome.status === 'fulfilled' ? outcome.value : [])),
    errors,
    search,
  };
}

export function getClusterFilter(filters: readonly SearchFilter[]): ClusterUri | undefined {
  return filters.find((filter) => filter.filter === 'cluster')?.clusterUri;
}

export function getResourceTypeFilters(filters: readonly SearchFilter[]) {
  return filters.flatMap((filter) => (filter.filter === 'resource-type' ? filter.resourceType : []));
}
