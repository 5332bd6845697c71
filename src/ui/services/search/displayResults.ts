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

/** Where the results would show: in the tab that is open, if it is one of the right cluster; nothing without a workspace. */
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

/** A new tab takes the text as plain words; the open one takes it as the bar does. */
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
