import { useMemo, useState } from 'react';
import { Box } from '#design/Box';
import type { StepComponentProps } from '#design/StepSlider';
import { KeyboardArrowsNavigation } from '#shared/components/KeyboardArrowsNavigation';
import { useStore } from '#shared/hooks/useStore';
import { useAppContext } from '../../hooks/useAppContext';
import { getDisplayOrder, sortByDisplayOrder } from '../../services/connections/displayOrder';
import type { ConnectionActions } from './ConnectionItem';
import { useConnectionsContext } from './ConnectionsContext';
import { ConnectionsFilterableList } from './ConnectionsFilterableList';

/** The list of all connections. */
export function ConnectionsSliderStep({ refCallback }: StepComponentProps) {
  const { connectionTracker, clustersService } = useAppContext();
  const { close } = useConnectionsContext();
  useStore(clustersService);
  const connections = useStore(connectionTracker).getConnections();
  const [order] = useState(() => getDisplayOrder(connections));

  const actions = useMemo(
    (): ConnectionActions => ({
      activate(id) {
        close();
        void connectionTracker.activateItem(id, { origin: 'connection_list' });
      },
      // The user has been told of a failure.
      disconnect: (id) => void connectionTracker.disconnectItem(id).catch(() => {}),
      remove: (id) => void connectionTracker.removeItem(id),
    }),
    [connectionTracker, close],
  );

  return (
    <Box ref={refCallback} p="12px">
      <KeyboardArrowsNavigation>
        <ConnectionsFilterableList items={sortByDisplayOrder(connections, order)} {...actions} />
      </KeyboardArrowsNavigation>
    </Box>
  );
}
