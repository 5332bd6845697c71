import type { NotificationsService } from './notificationsService';

type Failure = { title: string; description: string; retry(): unknown };

/** Reports a failure together with a button that takes the report away and tries again. */
export function notifyWithRetry(
  notificationsService: NotificationsService,
  { title, description, retry }: Failure,
): void {
  const id = notificationsService.notifyError({
    title,
    description,
    action: {
      content: 'Retry',
      onClick() {
        notificationsService.removeNotification(id);
        retry();
      },
    },
  });
}
