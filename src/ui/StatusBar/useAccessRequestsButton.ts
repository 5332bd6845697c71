import { useStore } from '#shared/hooks/useStore';
import { useAppContext } from '../hooks/useAppContext';

/** The cart of the active workspace, as far as a button for it needs that. */
export function useAccessRequestsButton() {
  const { workspacesService } = useAppContext();
  const getCart = () => workspacesService.getActiveWorkspaceAccessRequestsService();
  useStore(workspacesService);
  return {
    isCollapsed: () => getCart()?.getCollapsed() ?? true,
    toggleAccessRequestBar: () => getCart()?.toggleBar(),
    getAddedItemsCount: () => getCart()?.getAddedItemsCount() ?? 0,
  };
}
