import type { RootClusterUri } from '#common/uri/routing';
import { Stack } from '#design/Stack';
import { AutoUpdatesManagement } from '../AutoUpdatesManagement/AutoUpdatesManagement';
import { UpdaterState, type UpdaterStateProps } from './UpdaterState';

interface DetailsViewProps extends Omit<UpdaterStateProps, 'event'> {
  updateEvent: UpdaterStateProps['event'];
  /** Without a cluster, all of them decide together. */
  changeManagingCluster(clusterUri?: RootClusterUri): void;
}

/** Who decides about the application's updates, how far they are and what to do next. */
export function DetailsView({ updateEvent, changeManagingCluster, ...rest }: DetailsViewProps) {
  return (
    <Stack gap={3} alignItems="stretch" flex="none">
      {updateEvent.autoUpdatesStatus && (
        <AutoUpdatesManagement
          status={updateEvent.autoUpdatesStatus}
          platform={rest.platform}
          updateEventKind={updateEvent.kind}
          onCheckForUpdates={rest.onCheckForAppUpdates}
          changeManagingCluster={changeManagingCluster}
        />
      )}
      <UpdaterState event={updateEvent} {...rest} />
    </Stack>
  );
}
