import type { NotificationsService } from './notificationsService';

type Failure = {
  title: string;
  description: string;
  retry(): unknown;
  /** With it the report can be taken away, and a new one takes its place. */
  key?: string;
};

/** Reports a failure together with a button that takes the report away and tries again. */
export function notifyWithRetry(
  notificationsService: NotificationsService,
  { title, description, retry, key }: Failure,
): void {
  const id = notificationsService.notifyError({
    title,
    description,
    key,
    action: {
      content: 'Retry',
      onClick() {
        notificationsService.removeNotification(id);
        retry();
      },
    },
  });
}
