import type { AppUpdateEvent } from '#common/appUpdate';
import { useStore } from '#shared/hooks/useStore';
import { useAppContext } from '../hooks/useAppContext';

/** The newest step of the application's own update. */
export function useUpdateEvent(): AppUpdateEvent {
  return useStore(useAppContext().appUpdatesService).state;
}
