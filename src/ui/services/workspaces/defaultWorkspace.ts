import type { RootClusterUri } from '#common/uri/routing';
import { getEmptyPendingAccessRequest } from '../accessRequests/cart/pendingAccessRequest';
import { createClusterDocument } from '../documents/createDocument';
import { hasDocumentsToReopen } from './previousDocuments';
import { getDefaultUnifiedResourcePreferences, parseUnifiedResourcePreferences } from './resourcePreferences';
import type { PersistedWorkspace, Workspace } from './workspace';
import { getNextWorkspaceColor, parseWorkspaceColor } from './workspaceColors';

type Workspaces = ReadonlyMap<RootClusterUri, Workspace>;

/**
 * A workspace with a single tab, which lists the resources of its cluster. It has the settings of a stored workspace,
 * but not its documents: the user is asked about those. Without a stored colour, it gets a free one, if any.
 */
export function getWorkspaceDefaultState(
  rootClusterUri: RootClusterUri,
  workspaces: Workspaces,
  stored?: Partial<PersistedWorkspace>,
): Workspace {
  const document = createClusterDocument({ clusterUri: rootClusterUri });
  const workspace: Workspace = {
    proxyHost: '',
    accessRequests: { pending: getEmptyPendingAccessRequest(), isBarCollapsed: false },
    location: document.uri,
    documents: [document],
    hasDocumentsToReopen: false,
    localClusterUri: rootClusterUri,
    unifiedResourcePreferences: getDefaultUnifiedResourcePreferences(),
    color: getNextWorkspaceColor(workspaces),
  };
  if (!stored) return workspace;

  const { localClusterUri, proxyHost, nodeshare, unifiedResourcePreferences, color, documents } = stored;
  return {
    ...workspace,
    ...(proxyHost && { proxyHost }),
    ...(localClusterUri && { localClusterUri }),
    ...(nodeshare && { nodeshare }),
    unifiedResourcePreferences: parseUnifiedResourcePreferences(unifiedResourcePreferences),
    color: parseWorkspaceColor(color, workspaces),
    hasDocumentsToReopen: hasDocumentsToReopen({
      previousDocuments: documents,
      currentDocuments: workspace.documents,
    }),
  };
}

/** What a log-out leaves: the address and the colour. */
export function getClearedWorkspaceState(
  rootClusterUri: RootClusterUri,
  workspaces: Workspaces,
  current?: Partial<Pick<Workspace, 'proxyHost' | 'color'>>,
): Workspace {
  return getWorkspaceDefaultState(
    rootClusterUri,
    workspaces,
    current && { proxyHost: current.proxyHost, color: current.color },
  );
}
