import { useCallback, useMemo } from 'react';
import { routing } from '#common/uri/routing';
import { useAppContext } from '../../hooks/useAppContext';
import { useStoreSelector } from '../../hooks/useStoreSelector';
import { getClustersOfProfile } from '../../services/clusters/clustersOfProfile';
import { getClusters } from '../../services/clusters/clustersState';
import { getActiveRootClusterUri, getActiveWorkspace } from '../../services/workspaces/activeWorkspace';
import type { WorkspacesState } from '../../services/workspaces/workspace';

/** The clusters among which the active workspace can choose, and the one in which its new tabs open. */
export function useClusters() {
  const { workspacesService, commandLauncher } = useAppContext();
  const clusters = useStoreSelector('clustersService', getClusters);
  const rootClusterUri = useStoreSelector('workspacesService', getActiveRootClusterUri);
  const localClusterUri = useStoreSelector('workspacesService', getLocalClusterUri);
  const items = useMemo(
    () => (rootClusterUri ? getClustersOfProfile(clusters, rootClusterUri) : []),
    [clusters, rootClusterUri],
  );

  const selectItem = useCallback(
    (uri: string) => {
      const clusterUri = routing.ensureClusterUri(uri);
      workspacesService.setWorkspaceLocalClusterUri(routing.ensureRootClusterUri(uri), clusterUri);
      commandLauncher.executeCommand('cluster-open', { clusterUri });
    },
    [workspacesService, commandLauncher],
  );

  return {
    items,
    hasLeaves: items.length > 1,
    selectedItem: clusters.get(localClusterUri ?? ''),
    selectItem,
  };
}

function getLocalClusterUri(state: WorkspacesState) {
  return getActiveWorkspace(state)?.localClusterUri;
}
