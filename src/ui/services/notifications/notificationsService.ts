import { unique } from '#common/unique';
import type {
  NotificationContent,
  NotificationDetails,
  NotificationItem,
  NotificationSeverity,
} from '#shared/libs/notification';
import { ImmutableStore } from '#shared/libs/stores/immutableStore';

/** A new toast takes the place of the one with the same key. The parts of a list key are joined with "-". */
type Key = string | string[];

type Message = string | (NotificationDetails & { key?: Key });

/** The toasts of the window, the oldest first. */
export class NotificationsService extends ImmutableStore<ReadonlyMap<string, NotificationItem>> {
  constructor() {
    super(new Map());
  }

  notifyError(message: Message): string {
    return this.notifyWith('error', message);
  }

  notifyWarning(message: Message): string {
    return this.notifyWith('warn', message);
  }

  notifyInfo(message: Message): string {
    return this.notifyWith('info', message);
  }

  notify({
    severity,
    content,
    key,
  }: {
    severity: NotificationSeverity;
    content: NotificationContent;
    key?: Key;
  }): string {
    const id = (Array.isArray(key) ? key.join('-') : key) || unique();
    this.setState((draft) => {
      draft.set(id, { id, severity, content });
    });
    return id;
  }

  removeNotification(id: string): void {
    if (!id || this.state.size === 0) return;
    this.setState((draft) => {
      draft.delete(id);
    });
  }

  getNotifications(): NotificationItem[] {
    return [...this.state.values()];
  }

  hasNotification(id: string): boolean {
    return this.state.has(id);
  }

  private notifyWith(severity: NotificationSeverity, message: Message): string {
    if (typeof message === 'string') return this.notify({ severity, content: message });
    const { key, ...content } = message;
    return this.notify({ severity, content, key });
  }
}
