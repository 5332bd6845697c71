import { routing } from '#common/uri/routing';
import type { AppContext } from '../appContext';
import type { WorkspaceDocument } from '../documents/document';

/**
 * Leads the user to the workspace and opens the tab there. The tab is made before, and comes after those that the
 * user opens again on the way. Nothing opens when the user doesn't get there.
 */
export async function openTabInWorkspace(
  { workspacesService }: AppContext,
  resourceUri: string,
  document: WorkspaceDocument,
): Promise<void> {
  const rootClusterUri = routing.ensureRootClusterUri(resourceUri);
  const { isAtDesiredWorkspace } = await workspacesService.setActiveWorkspace(rootClusterUri);
  if (!isAtDesiredWorkspace) return;
  const documentsService = workspacesService.getWorkspaceDocumentService(rootClusterUri);
  documentsService.add(document);
  documentsService.open(document.uri);
}
