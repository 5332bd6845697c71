import type { SearchResult } from '../../services/search/searchResult';

/** What the views of all kinds of results take. */
export type SearchItemProps<Kind extends SearchResult['kind'] = SearchResult['kind']> = {
  searchResult: Extract<SearchResult, { kind: Kind }>;
  /** Nothing while there is one cluster only. */
  getOptionalClusterName(uri: string): string | undefined;
  isDoreSupported: boolean;
};
