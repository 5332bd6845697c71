import { useCallback } from 'react';
import { Text } from '#design/Text';
import { FilterableList } from '#shared/components/FilterableList';
import { useKeyboardArrowsNavigationStateUpdate } from '#shared/components/KeyboardArrowsNavigation';
import { useRefAutoFocus } from '#shared/hooks/useRefAutoFocus';
import { useAppContext } from '../../hooks/useAppContext';
import type { ListedConnection } from '../../services/connections/connectionTrackerService';
import { popoverListHeight } from '../popoverListHeight';
import { type ConnectionActions, ConnectionItem } from './ConnectionItem';

interface ConnectionsFilterableListProps extends ConnectionActions {
  items: readonly ListedConnection[];
}

export function ConnectionsFilterableList({
  items,
  activate,
  disconnect,
  remove,
}: ConnectionsFilterableListProps) {
  const { clustersService } = useAppContext();
  const { setActiveIndex } = useKeyboardArrowsNavigationStateUpdate();
  const showClusterName =
    clustersService.getClustersCount() > 1 || new Set(items.map(({ clusterName }) => clusterName)).size > 1;
  const Node = useCallback(
    ({ item, index }: { item: ListedConnection; index: number }) => (
      <ConnectionItem
        item={item}
        index={index}
        showClusterName={showClusterName}
        activate={activate}
        disconnect={disconnect}
        remove={remove}
      />
    ),
    [showClusterName, activate, disconnect, remove],
  );

  if (items.length === 0) return <NoConnections />;
  return (
    <FilterableList
      items={items}
      filterBy="title"
      placeholder="Search connections"
      Node={Node}
      maxHeight={popoverListHeight}
      onFilterChange={(filter) => setActiveIndex(filter ? 0 : -1)}
    />
  );
}

/** Has the focus in place of the search field, so that keys no longer go to the terminal below. */
function NoConnections() {
  const text = useRefAutoFocus<HTMLDivElement>({ shouldFocus: true });
  return (
    <Text ref={text} tabIndex={-1} color="text.muted" style={{ outline: 'none' }}>
      No Connections
    </Text>
  );
}
