import type { RootClusterUri } from '#common/uri/routing';
import { Stack } from '#design/Stack';
import { AutoUpdatesManagement } from '../AutoUpdatesManagement/AutoUpdatesManagement';
import { UpdaterState, type UpdaterStateProps } from './UpdaterState';

interface DetailsViewProps extends Omit<UpdaterStateProps, 'event' | 'onCheckForAppUpdates'> {
  updateEvent: UpdaterStateProps['event'];
  onCheckForUpdates(): void;
  /** Without a cluster, all of them decide together. */
  changeManagingCluster(clusterUri?: RootClusterUri): void;
}

/** Who decides about the application's updates, how far they are and what to do next. */
export function DetailsView({
  updateEvent,
  onCheckForUpdates,
  changeManagingCluster,
  ...rest
}: DetailsViewProps) {
  return (
    <Stack gap={3} alignItems="stretch" flex="none">
      {updateEvent.autoUpdatesStatus && (
        <AutoUpdatesManagement
          status={updateEvent.autoUpdatesStatus}
          platform={rest.platform}
          updateEventKind={updateEvent.kind}
          onCheckForUpdates={onCheckForUpdates}
          changeManagingCluster={changeManagingCluster}
        />
      )}
      <UpdaterState event={updateEvent} onCheckForAppUpdates={onCheckForUpdates} {...rest} />
    </Stack>
  );
}
