import { useCallback, useEffect } from 'react';
import { type ClusterUri, routing } from '#common/uri/routing';
import { useAsync } from '#shared/hooks/useAsync';
import { Document } from '../frames/tab/Document';
import type { DocumentViewProps } from '../frames/tab/DocumentViewProps';
import { useAppContext } from '../hooks/useAppContext';
import { useCluster } from '../hooks/useCluster';
import { useWorkspaceContext } from '../hooks/useWorkspaceContext';
import { retryWithRelogin } from '../services/login/retryWithRelogin';
import { ClusterResources } from './ClusterResources';
import { PrintState } from './PrintState';

/** Shows the resources of a cluster, or why they can't be shown. */
export default function DocumentCluster({ doc, visible }: DocumentViewProps<'doc.cluster'>) {
  const { clusterUri, uri, title } = doc;
  const { clustersService } = useAppContext();
  const { documentsService, rootClusterUri } = useWorkspaceContext();
  const cluster = useCluster(clusterUri);
  const clusterName = cluster?.name || routing.parseClusterName(clusterUri);

  useEffect(() => {
    if (title !== clusterName) documentsService.update(uri, { title: clusterName });
  }, [documentsService, uri, title, clusterName]);

  // A leaf cluster is unknown until its root cluster has been reached.
  const isMissed = visible && !cluster;
  useEffect(() => {
    if (isMissed) void clustersService.syncIfUnreached(rootClusterUri);
  }, [isMissed, clustersService, rootClusterUri]);

  return (
    <Document visible={visible} flexDirection="column">
      {!cluster && <PrintState clusterName={clusterName} state="Cluster not found." />}
      {cluster?.leaf && !cluster.connected && <LeafDisconnected {...{ clusterUri, clusterName }} />}
      {cluster && (!cluster.leaf || cluster.connected) && <ClusterResources doc={doc} />}
    </Document>
  );
}

function LeafDisconnected({ clusterUri, clusterName }: { clusterUri: ClusterUri; clusterName: string }) {
  const context = useAppContext();
  const sync = useCallback(
    () =>
      retryWithRelogin(context, clusterUri, () =>
        context.clustersService.syncRootCluster(routing.ensureRootClusterUri(clusterUri)),
      ),
    [context, clusterUri],
  );
  const [attempt, runSync] = useAsync(sync);
  return (
    <PrintState
      clusterName={clusterName}
      state="Trusted cluster is offline."
      action={{ attempt, label: 'Refresh cluster status', run: () => void runSync() }}
    />
  );
}
