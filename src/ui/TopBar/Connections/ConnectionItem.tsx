import { type MouseEvent, useCallback } from 'react';
import { Box } from '#design/Box';
import { ButtonIcon } from '#design/Button';
import { Trash, Unlink } from '#design/Icon';
import { Text } from '#design/Text';
import { theme } from '#design/theme';
import { NavigableListItem } from '#shared/components/NavigableListItem';
import { ConnectionKindIndicator } from '../../frames/window/ConnectionKindIndicator';
import { ConnectionStatusIndicator } from '../../frames/window/ConnectionStatusIndicator';
import type { ListedConnection } from '../../services/connections/connectionTrackerService';
import { getKindName } from '../../services/connections/kindName';

/** Each action takes the id of a connection, and must be a stable function. */
export type ConnectionActions = {
  /** Brings the connection's tab to the front. */
  activate(id: string): void;
  disconnect(id: string): void;
  /** Removes the connection from the list. */
  remove(id: string): void;
};

interface ConnectionItemProps extends ConnectionActions {
  item: ListedConnection;
  index: number;
  showClusterName: boolean;
}

export function ConnectionItem({
  item,
  index,
  showClusterName,
  activate,
  disconnect,
  remove,
}: ConnectionItemProps) {
  const { id, title, connected, clusterName } = item;
  const run = useCallback(() => activate(id), [activate, id]);
  const end = connected
    ? { label: `Disconnect ${title}`, Icon: Unlink, act: disconnect }
    : { label: `Remove ${title}`, Icon: Trash, act: remove };

  function handleEnd(event: MouseEvent) {
    event.stopPropagation();
    end.act(id);
  }

  return (
    <NavigableListItem
      index={index}
      onRun={run}
      aria-label={showClusterName ? `${title}, ${clusterName}` : title}
      style={{
        gap: theme.space[2],
        height: 'auto',
        minHeight: 34,
        padding: `${theme.space[1]}px ${theme.space[2]}px`,
      }}
    >
      <ConnectionStatusIndicator status={connected ? 'on' : 'off'} />
      <Box flex="1 1 0" minWidth={0}>
        <Text typography="body2" title={title}>
          <ConnectionKindIndicator>{getKindName(item)}</ConnectionKindIndicator>
          <b>{title}</b>
        </Text>
        {showClusterName && (
          <Text typography="body3" color="text.slightlyMuted" title={clusterName}>
            {clusterName}
          </Text>
        )}
      </Box>
      <ButtonIcon size={0} title={end.label} onClick={handleEnd}>
        <end.Icon size={18} />
      </ButtonIcon>
    </NavigableListItem>
  );
}
