import { Notifications } from '#shared/components/Notifications';
import { useAppContext } from '../hooks/useAppContext';
import { useMoveGuard } from '../hooks/useMoveGuard';
import { identitySelector, useStoreSelector } from '../hooks/useStoreSelector';

/** The toasts of every service and screen. */
export function NotificationsHost() {
  const { notificationsService } = useAppContext();
  const items = [...useStoreSelector('notificationsService', identitySelector).values()];
  // A new toast pushes the others up.
  const stack = useMoveGuard<HTMLDivElement>(items.map(({ id }) => id).toReversed());
  return (
    <Notifications
      ref={stack}
      items={items}
      onRemoveItem={(id) => notificationsService.removeNotification(id)}
    />
  );
}
