import { routing } from '#common/uri/routing';
import type { AppContext } from '../appContext';
import type { WorkspaceDocument } from '../documents/document';

/**
 * Leads the user to the workspace and opens the tab there, unless one that serves as well is open: then it opens that.
 * The tab is made before, and comes after those that the user opens again on the way. Nothing opens when the user
 * doesn't get there.
 */
export async function openTabInWorkspace(
  { workspacesService }: AppContext,
  resourceUri: string,
  document: WorkspaceDocument,
  servesAsWell: (open: WorkspaceDocument) => boolean = () => false,
): Promise<void> {
  const rootClusterUri = routing.ensureRootClusterUri(resourceUri);
  const { isAtDesiredWorkspace } = await workspacesService.setActiveWorkspace(rootClusterUri);
  if (!isAtDesiredWorkspace) return;
  workspacesService
    .getWorkspaceDocumentService(rootClusterUri)
    .openExistingOrAddNew(servesAsWell, () => document);
}
