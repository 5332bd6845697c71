import { routing } from '#common/uri/routing';
import type { Glyph } from '#design/Icon';
import { useStoreSelector } from '../hooks/useStoreSelector';
import { getClusters } from '../services/clusters/clustersState';
import { getResourceUri } from '../services/documents/documentResource';
import { getActiveDocument } from '../services/workspaces/activeWorkspace';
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
