import type { ComponentType } from 'react';
import type { SearchResult } from '../../services/search/searchResult';
import { ClusterFilterItem, DisplayResultsItem, ResourceTypeFilterItem } from './filterItems';
import { AppItem, DatabaseItem, KubeItem, ServerItem, WindowsDesktopItem } from './resourceItems';
import type { SearchItemProps } from './searchItemProps';

/** The component for each kind of result. */
export const ComponentMap: { [Kind in SearchResult['kind']]: ComponentType<SearchItemProps<Kind>> } = {
  server: ServerItem,
  kube: KubeItem,
  database: DatabaseItem,
  app: AppItem,
  windows_desktop: WindowsDesktopItem,
  'cluster-filter': ClusterFilterItem,
  'resource-type-filter': ResourceTypeFilterItem,
  'display-results': DisplayResultsItem,
};
