import type { WorkspacesState } from '../services/workspaces/workspace';
import { identitySelector, useStoreSelector } from './useStoreSelector';

/** Follows every change of any workspace; most views rather select what they show. */
export function useWorkspaceServiceState(): WorkspacesState {
  return useStoreSelector('workspacesService', identitySelector);
}
