import { useMemo, useState } from 'react';
import { Box } from '#design/Box';
import type { StepComponentProps } from '#design/StepSlider';
import { KeyboardArrowsNavigation } from '#shared/components/KeyboardArrowsNavigation';
import { useStableCallback } from '#shared/hooks/useStableCallback';
import { useStore } from '#shared/hooks/useStore';
import { useAppContext } from '../../hooks/useAppContext';
import { getDisplayOrder, sortByDisplayOrder } from '../../services/connections/displayOrder';
import type { ConnectionActions } from './ConnectionItem';
import { ConnectionsFilterableList } from './ConnectionsFilterableList';

/** The list of all connections. */
export function ConnectionsSliderStep({ refCallback, next }: StepComponentProps) {
  const { connectionTracker, clustersService, connectionsPopover } = useAppContext();
  const slideToDore = useStableCallback(next);
  useStore(clustersService);
  const connections = useStore(connectionTracker).getConnections();
  const [order] = useState(() => getDisplayOrder(connections));

  const actions = useMemo(
    (): ConnectionActions => ({
      activate(id) {
        connectionsPopover.close();
        void connectionTracker.activateItem(id, { origin: 'connection_list' });
      },
      // The user has been told of a failure.
      disconnect: (id) => void connectionTracker.disconnectItem(id).catch(() => {}),
      remove: (id) => void connectionTracker.removeItem(id),
    }),
    [connectionTracker, connectionsPopover],
  );

  return (
    <Box ref={refCallback} p="12px">
      <KeyboardArrowsNavigation>
        <ConnectionsFilterableList
          items={sortByDisplayOrder(connections, order)}
          slideToDore={slideToDore}
          {...actions}
        />
      </KeyboardArrowsNavigation>
    </Box>
  );
}
