import { Notifications } from '#shared/components/Notifications';
import { useAppContext } from '../hooks/useAppContext';
import { useStoreSelector } from '../hooks/useStoreSelector';
import type { AppContext } from '../services/appContext';

/** The toasts of every service and screen. */
export function NotificationsHost() {
  const { notificationsService } = useAppContext();
  const items = useStoreSelector('notificationsService', getState);
  return (
    <Notifications
      items={[...items.values()]}
      onRemoveItem={(id) => notificationsService.removeNotification(id)}
    />
  );
}

const getState = (state: AppContext['notificationsService']['state']) => state;
