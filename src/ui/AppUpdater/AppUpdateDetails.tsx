import { ButtonIcon } from '#design/Button';
import { DialogHeader, DialogTitle } from '#design/Dialog';
import { ArrowBack, Cross } from '#design/Icon';
import { useAppContext } from '../hooks/useAppContext';
import { DetailsView } from './DetailsView/DetailsView';
import { useUpdateEvent } from './useUpdateEvent';

interface AppUpdateDetailsProps {
  /** Given where the details were opened from another step of the dialog. */
  onBack?(): void;
  onClose(): void;
}

/** What a dialog shows of the application's updates: who decides about them, how far they are and what to do next. */
export function AppUpdateDetails({ onBack, onClose }: AppUpdateDetailsProps) {
  const { mainProcessClient } = useAppContext();
  const { platform, appVersion } = mainProcessClient.getRuntimeSettings();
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
      <DetailsView
        updateEvent={useUpdateEvent()}
        platform={platform}
        currentVersion={appVersion}
        onCheckForAppUpdates={() => void mainProcessClient.checkForAppUpdates()}
        onDownload={() => void mainProcessClient.downloadAppUpdate()}
        onCancelDownload={() => void mainProcessClient.cancelAppUpdateDownload()}
        onInstall={() => void mainProcessClient.quitAndInstallAppUpdate()}
        changeManagingCluster={(uri) => void mainProcessClient.changeAppUpdatesManagingCluster(uri)}
      />
    </>
  );
}
