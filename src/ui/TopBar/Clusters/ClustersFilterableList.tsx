import { useCallback } from 'react';
import type { Cluster } from '#gen/varnek/lib/orvane/v1/cluster';
import { FilterableList } from '#shared/components/FilterableList';
import { useKeyboardArrowsNavigationStateUpdate } from '#shared/components/KeyboardArrowsNavigation';
import { popoverListHeight } from '../popoverListHeight';
import { ClusterItem } from './ClusterItem';

interface ClustersFilterableListProps {
  items: readonly Cluster[];
  selectedItem: Cluster | undefined;
  onSelectItem(clusterUri: string): void;
}

export function ClustersFilterableList({ items, selectedItem, onSelectItem }: ClustersFilterableListProps) {
  const { setActiveIndex } = useKeyboardArrowsNavigationStateUpdate();
  const Node = useCallback(
    ({ item, index }: { item: Cluster; index: number }) => (
      <ClusterItem
        item={item}
        index={index}
        isSelected={item.uri === selectedItem?.uri}
        onSelect={onSelectItem}
      />
    ),
    [selectedItem, onSelectItem],
  );
  return (
    <FilterableList
      items={items}
      filterBy="name"
      placeholder="Search leaf clusters"
      Node={Node}
      maxHeight={popoverListHeight}
      onFilterChange={(filter) => setActiveIndex(filter ? 0 : -1)}
    />
  );
}
