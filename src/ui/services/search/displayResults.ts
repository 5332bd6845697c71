import { routing } from '#common/uri/routing';
import type { AppContext } from '../appContext';
import { getDefaultDocumentClusterQueryParams } from '../documents/clusterQuery';
import { createClusterDocument } from '../documents/createDocument';
import type { DocumentCluster } from '../documents/document';
import { openTabInWorkspace } from '../launchers/openTabInWorkspace';
import { getActiveDocument, getActiveWorkspace } from '../workspaces/activeWorkspace';
import type { WorkspacesState } from '../workspaces/workspace';
import { getClusterFilter, getResourceTypeFilters } from './searchResources';
import type { DisplayResults, SearchFilter } from './searchResult';

/**
 * Decides where to show the results: in the active tab if that lists the right cluster, or else in a new one. Returns
 * undefined if no workspace is active.
 */
export function planDisplayResults(
  workspaces: WorkspacesState,
  value: string,
  filters: readonly SearchFilter[],
): DisplayResults | undefined {
  const workspace = getActiveWorkspace(workspaces);
  if (!workspace) return undefined;
  const active = getActiveDocument(workspaces);
  const clusterFilter = getClusterFilter(filters);
  const resourceKinds = getResourceTypeFilters(filters);
  if (active?.kind === 'doc.cluster' && (!clusterFilter || clusterFilter === active.clusterUri)) {
    const { uri: documentUri, clusterUri } = active;
    return { kind: 'display-results', value, documentUri, clusterUri, resourceKinds };
  }
  const clusterUri = clusterFilter ?? workspace.localClusterUri;
  return { kind: 'display-results', value, clusterUri, resourceKinds };
}

/** An open tab switches to the search mode of the bar. A new one always starts with a plain search. */
export async function displayResults(
  context: AppContext,
  { documentUri, clusterUri, value: search, resourceKinds }: DisplayResults,
  { advancedSearchEnabled }: { advancedSearchEnabled: boolean },
): Promise<void> {
  if (documentUri) {
    const rootClusterUri = routing.ensureRootClusterUri(clusterUri);
    context.workspacesService
      .getWorkspaceDocumentService(rootClusterUri)
      .update<DocumentCluster>(documentUri, ({ queryParams }) => {
        Object.assign(queryParams, { resourceKinds, search, advancedSearchEnabled });
      });
    return;
  }
  const queryParams = { ...getDefaultDocumentClusterQueryParams(), search, resourceKinds };
  await openTabInWorkspace(context, clusterUri, createClusterDocument({ clusterUri, queryParams }));
}
