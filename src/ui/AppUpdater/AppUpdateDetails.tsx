import { ButtonIcon } from '#design/Button';
import { DialogHeader, DialogTitle } from '#design/Dialog';
import { ArrowBack, Cross } from '#design/Icon';
import { Stack } from '#design/Stack';
import { AutoUpdatesManagement } from './source/AutoUpdatesManagement';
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
          <AutoUpdatesManagement status={event.autoUpdatesStatus} updateEventKind={event.kind} />
        )}
        <UpdaterState event={event} />
      </Stack>
    </>
  );
}
