import { routing } from '#common/uri/routing';
import type { Glyph } from '#design/Icon';
import { useStoreSelector } from '../hooks/useStoreSelector';
import type { ClustersServiceState } from '../services/clusters/gatewaysStore';
import type { WorkspaceDocument } from '../services/documents/document';
import { getResourceUri } from '../services/documents/documentResource';
import type { WorkspacesState } from '../services/workspaces/workspace';
import { getStaticNameAndIcon } from '../TabHost/staticNameAndIcon';

type Breadcrumb = { name: string; Icon?: Glyph };

/** The root cluster, the leaf cluster if there is one, and the tab; nothing for a tab outside of known clusters. */
export function useActiveDocumentClusterBreadcrumbs(): Breadcrumb[] {
  const document = useStoreSelector('workspacesService', getActiveDocument);
  const clusters = useStoreSelector('clustersService', getClusters);
  const resourceUri = document && getResourceUri(document);
  const description = document && getStaticNameAndIcon(document);
  if (!resourceUri || !description) return [];

  const clusterUri = routing.ensureClusterUri(resourceUri);
  const rootClusterUri = routing.ensureRootClusterUri(resourceUri);
  if (!clusters.has(clusterUri) || !clusters.has(rootClusterUri)) return [];
  return [
    { name: routing.parseClusterName(rootClusterUri) },
    ...(clusterUri === rootClusterUri ? [] : [{ name: routing.parseClusterName(clusterUri) }]),
    description,
  ];
}

function getActiveDocument({ rootClusterUri, workspaces }: WorkspacesState): WorkspaceDocument | undefined {
  const workspace = rootClusterUri && workspaces.get(rootClusterUri);
  return workspace?.documents.find(({ uri }) => uri === workspace.location);
}

const getClusters = ({ clusters }: ClustersServiceState) => clusters;
