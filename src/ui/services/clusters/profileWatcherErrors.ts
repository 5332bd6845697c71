import type { ProfileWatcherErrorReport } from '#common/clusterEvents';
import { getErrorMessage } from '#common/error';
import type { AppContext } from '../appContext';

const titles: Record<ProfileWatcherErrorReport['reason'], string> = {
  'processing-error':
    'Failed to process the detected profile update. Changes made through zeq may not be reflected in the app.',
  exited: "Stopped monitoring profiles. Changes made through zeq won't be reflected in the app.",
};

/** Tells the user when logins of the `zeq` command are no longer noticed; the newest report takes the last one's place. */
export function reportProfileWatcherErrors({ mainProcessClient, notificationsService }: AppContext): void {
  let lastId = '';
  mainProcessClient.subscribeToProfileWatcherErrors(({ reason, error }) => {
    notificationsService.removeNotification(lastId);
    lastId = notificationsService.notifyError({ title: titles[reason], description: getErrorMessage(error) });
  });
}
