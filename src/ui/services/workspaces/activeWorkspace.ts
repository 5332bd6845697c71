import type { RootClusterUri } from '#common/uri/routing';
import type { WorkspaceDocument } from '../documents/document';
import type { Workspace, WorkspacesState } from './workspace';

/** Selectors for views that follow the active workspace. */

export function getActiveRootClusterUri({ rootClusterUri }: WorkspacesState): RootClusterUri | undefined {
  return rootClusterUri;
}

export function getActiveWorkspace({ rootClusterUri, workspaces }: WorkspacesState): Workspace | undefined {
  return rootClusterUri && workspaces.get(rootClusterUri);
}

/** The document that the user sees. */
export function getActiveDocument(state: WorkspacesState): WorkspaceDocument | undefined {
  const workspace = getActiveWorkspace(state);
  return workspace?.documents.find(({ uri }) => uri === workspace.location);
}
