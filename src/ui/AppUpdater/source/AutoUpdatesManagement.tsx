import type { AppUpdateEvent, AutoUpdatesStatus } from '#common/appUpdate';
import { Alert } from '#design/Alert';
import { Cog } from '#design/Icon';
import { useAppContext } from '../../hooks/useAppContext';
import { ManagingClusterSelector } from './ManagingClusterSelector';
import { makeStatusAlertContent } from './statusAlertContent';

interface AutoUpdatesManagementProps {
  status: AutoUpdatesStatus;
  updateEventKind: AppUpdateEvent['kind'];
}

/** Who decides about updates, or why there are none, as far as there is something to say or to choose. */
export function AutoUpdatesManagement({ status, updateEventKind }: AutoUpdatesManagementProps) {
  const { mainProcessClient } = useAppContext();
  const content = makeStatusAlertContent(status, mainProcessClient.getRuntimeSettings().platform);
  return (
    <>
      {content && (
        <Alert
          kind={content.kind}
          icon={content.kind === 'neutral' ? Cog : undefined}
          details={content.description}
          primaryAction={
            content.showRetry && {
              content: 'Retry',
              onClick: () => void mainProcessClient.checkForAppUpdates(),
              isDisabled: updateEventKind === 'download-progress',
            }
          }
          m={0}
        >
          {content.title}
        </Alert>
      )}
      <ManagingClusterSelector status={status} isChecking={updateEventKind === 'checking-for-update'} />
    </>
  );
}
