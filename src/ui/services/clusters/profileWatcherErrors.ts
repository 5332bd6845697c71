import type { ProfileWatcherErrorReport } from '#common/clusterEvents';
import { getErrorMessage } from '#common/error';
import type { AppContext } from '../appContext';

const titles: Record<ProfileWatcherErrorReport['reason'], string> = {
  'processing-error':
    'Failed to process the detected profile update. Changes made through zeq may not be reflected in the app.',
  'not-ended': 'Something still runs for a user who has logged out. Quit Varnek Lumio to end it.',
  exited: "Stopped monitoring profiles. Changes made through zeq won't be reflected in the app.",
};

/** Tells the user when a change of logins has not had all its effects; the newest report takes the last one's place. */
export function reportProfileWatcherErrors({ mainProcessClient, notificationsService }: AppContext): void {
  let lastId = '';
  mainProcessClient.subscribeToProfileWatcherErrors(({ reason, error }) => {
    notificationsService.removeNotification(lastId);
    lastId = notificationsService.notifyError({ title: titles[reason], description: getErrorMessage(error) });
  });
}
