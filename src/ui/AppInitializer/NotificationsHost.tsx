import { Notifications } from '#shared/components/Notifications';
import { useAppContext } from '../hooks/useAppContext';
import { useMoveGuard } from '../hooks/useMoveGuard';
import { useStoreSelector } from '../hooks/useStoreSelector';
import type { AppContext } from '../services/appContext';

/** The toasts of every service and screen. */
export function NotificationsHost() {
  const { notificationsService } = useAppContext();
  const items = [...useStoreSelector('notificationsService', getState).values()];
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

const getState = (state: AppContext['notificationsService']['state']) => state;
