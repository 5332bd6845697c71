import type { WorkspacesState } from '../services/workspaces/workspace';
import { identitySelector, useStoreSelector } from './useStoreSelector';

/** Re-renders the view at every change of any workspace. Most views should select the parts that they show. */
export function useWorkspaceServiceState(): WorkspacesState {
  return useStoreSelector('workspacesService', identitySelector);
}
