import { assertUnreachable } from '#common/error';
import type { SearchResult } from '../../services/search/searchResult';
import { ClusterFilterItem, DisplayResultsItem, ResourceTypeFilterItem } from './filterItems';
import { AppItem, DatabaseItem, KubeItem, ServerItem, WindowsDesktopItem } from './resourceItems';

type SearchResultItemProps = {
  searchResult: SearchResult;
  /** Nothing while there is one cluster only. */
  getOptionalClusterName(uri: string): string | undefined;
  isDoreSupported: boolean;
};

export function SearchResultItem({
  searchResult,
  getOptionalClusterName,
  isDoreSupported,
}: SearchResultItemProps) {
  switch (searchResult.kind) {
    case 'cluster-filter':
      return <ClusterFilterItem searchResult={searchResult} />;
    case 'resource-type-filter':
      return <ResourceTypeFilterItem searchResult={searchResult} />;
    case 'display-results': {
      const clusterName = getOptionalClusterName(searchResult.clusterUri);
      return <DisplayResultsItem searchResult={searchResult} clusterName={clusterName} />;
    }
  }
  const clusterName = getOptionalClusterName(searchResult.resource.uri);
  switch (searchResult.kind) {
    case 'server':
      return <ServerItem searchResult={searchResult} clusterName={clusterName} />;
    case 'kube':
      return <KubeItem searchResult={searchResult} clusterName={clusterName} />;
    case 'database':
      return <DatabaseItem searchResult={searchResult} clusterName={clusterName} />;
    case 'app':
      return <AppItem {...{ searchResult, clusterName, isDoreSupported }} />;
    case 'windows_desktop':
      return <WindowsDesktopItem searchResult={searchResult} clusterName={clusterName} />;
    default:
      return assertUnreachable(searchResult);
  }
}
