import type { ClusterUri, DocumentUri } from '#common/uri/routing';
import type { Cluster } from '#gen/varnek/lib/orvane/v1/cluster';
import type { Label } from '#gen/varnek/lib/orvane/v1/label';
import type { DocumentClusterResourceKind } from '../documents/document';
import type { SearchedResource } from '../resources/resourcesService';

/** Everything that the search bar can offer. */
export type SearchResult = ResourceSearchResult | FilterSearchResult | DisplayResults;

/** A resource that was found, with what matched in it. */
export type ResourceSearchResult = SearchedResource & {
  labelMatches: LabelMatch[];
  resourceMatches: ResourceMatch[];
  /** Higher is better. */
  score: number;
};

/** A suggestion that narrows the search. */
export type FilterSearchResult =
  | { kind: 'cluster-filter'; resource: Cluster; nameMatch: string; score: number }
  | { kind: 'resource-type-filter'; resource: SearchedResourceType; nameMatch: string; score: number };

/** Shows everything that matches in a cluster's tab. */
export type DisplayResults = {
  kind: 'display-results';
  value: string;
  /** The tab to show it in; without one a new tab opens. */
  documentUri?: DocumentUri;
  clusterUri: ClusterUri;
  resourceKinds: DocumentClusterResourceKind[];
};

export type LabelMatch = {
  kind: 'label-name' | 'label-value';
  labelName: string;
  searchTerm: string;
  score: number;
};

export type ResourceMatch = { field: string; searchTerm: string };

export type SearchFilter =
  | { filter: 'resource-type'; resourceType: DocumentClusterResourceKind }
  | { filter: 'cluster'; clusterUri: ClusterUri };

/** As the daemon's listing names them, with the words that people type. */
export const resourceTypeToReadableName = {
  node: 'servers',
  app: 'apps',
  db: 'databases',
  kube_cluster: 'kubes',
  windows_desktop: 'desktops',
} as const;

export type SearchedResourceType = keyof typeof resourceTypeToReadableName;

export const SUPPORTED_RESOURCE_TYPES = Object.keys(resourceTypeToReadableName) as SearchedResourceType[];

type FieldsOfKind = { main: string; searchable: readonly string[] };

/** The field by which a resource is known, and those that are searched. */
const fields: Record<SearchedResource['kind'], FieldsOfKind> = {
  server: { main: 'hostname', searchable: ['name', 'hostname', 'addr'] },
  database: { main: 'name', searchable: ['name', 'desc', 'protocol', 'type'] },
  kube: { main: 'name', searchable: ['name'] },
  app: { main: 'name', searchable: ['name', 'friendlyName', 'desc', 'addrWithProtocol'] },
  windows_desktop: { main: 'name', searchable: ['name', 'addrWithoutDefaultPort'] },
};

export function getFields({ kind }: Pick<SearchedResource, 'kind'>): FieldsOfKind {
  return fields[kind];
}

export function getField({ resource }: Pick<SearchedResource, 'resource'>, field: string): string {
  const value: unknown = Reflect.get(resource, field);
  return typeof value === 'string' ? value : '';
}

export function getLabels({ resource }: Pick<SearchedResource, 'resource'>): readonly Label[] {
  return resource.labels;
}
