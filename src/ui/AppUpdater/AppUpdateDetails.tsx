import { ButtonIcon } from '#design/Button';
import { DialogHeader, DialogTitle } from '#design/Dialog';
import { ArrowBack, Cross } from '#design/Icon';
import { Stack } from '#design/Stack';
import { useAppContext } from '../hooks/useAppContext';
import { AutoUpdatesManagement } from './AutoUpdatesManagement/AutoUpdatesManagement';
import { UpdaterState } from './state/UpdaterState';
import { useUpdateEvent } from './useUpdateEvent';

interface AppUpdateDetailsProps {
  /** Given where the details were opened from another step of the dialog. */
  onBack?(): void;
  onClose(): void;
}

/** What a dialog shows of the application's updates: who decides about them, how far they are and what to do next. */
export function AppUpdateDetails({ onBack, onClose }: AppUpdateDetailsProps) {
  const event = useUpdateEvent();
  const { mainProcessClient } = useAppContext();
  return (
    <>
      <DialogHeader gap={2}>
        {onBack && (
          <ButtonIcon title="Go Back" onClick={onBack} autoFocus>
            <ArrowBack />
          </ButtonIcon>
        )}
        <DialogTitle>App Updates</DialogTitle>
        <ButtonIcon aria-label="Close" onClick={onClose} ml="auto">
          <Cross />
        </ButtonIcon>
      </DialogHeader>
      <Stack gap={3} alignItems="stretch" flex="none">
        {event.autoUpdatesStatus && (
          <AutoUpdatesManagement
            status={event.autoUpdatesStatus}
            platform={mainProcessClient.getRuntimeSettings().platform}
            updateEventKind={event.kind}
            onCheckForUpdates={() => void mainProcessClient.checkForAppUpdates()}
            changeManagingCluster={(uri) => void mainProcessClient.changeAppUpdatesManagingCluster(uri)}
          />
        )}
        <UpdaterState event={event} />
      </Stack>
    </>
  );
}
