/** What a listing can be narrowed to. MCP servers are a filter of their own, but listed as applications. */
type ResourceKindFilter = 'node' | 'app' | 'db' | 'kube_cluster' | 'windows_desktop' | 'mcp';

export interface ResourceSort {
  fieldName: string;
  dir: 'ASC' | 'DESC';
}

/** What is listed, and in which order. */
export interface ResourceListParams {
  /** Empty for all kinds. */
  kinds: string[];
  sort: ResourceSort;
  /** Whether the tab of the pinned resources is selected. */
  pinnedOnly: boolean;
  /** Words to search for; empty while there is a `query`. */
  search: string;
  /** In the cluster's predicate language; empty while there is a `search`. */
  query: string;
  statuses?: string[];
  includedResourceMode?: IncludedResourceMode;
}

/** Whether to list what the user can use, could request, or both. `none` means that the user hasn't chosen. */
export type IncludedResourceMode = 'none' | 'accessible' | 'requestable' | 'all';

export interface ResourceAvailabilityFilter {
  mode: IncludedResourceMode;
  /** Whether the cluster also lists resources that the user could request. */
  canRequestAll: boolean;
}

export interface AvailableKind {
  kind: ResourceKindFilter;
}
