import { useCallback } from 'react';
import type { ClusterUri } from '#common/uri/routing';
import type { Cluster } from '#gen/varnek/lib/orvane/v1/cluster';
import type { ClustersServiceState } from '../services/clusters/clustersState';
import { useStoreSelector } from './useStoreSelector';

/** What is known about a cluster, a root or a leaf; nothing while it is not listed. */
export function useCluster(clusterUri: ClusterUri | undefined): Cluster | undefined {
  const getCluster = useCallback(
    ({ clusters }: ClustersServiceState) => clusters.get(clusterUri ?? ''),
    [clusterUri],
  );
  return useStoreSelector('clustersService', getCluster);
}

/** The same for views that need one field: other changes of the cluster, such as with each refresh, don't draw them. */
export function useClusterField<Field extends keyof Cluster>(
  clusterUri: ClusterUri | undefined,
  field: Field,
): Cluster[Field] | undefined {
  const getField = useCallback(
    ({ clusters }: ClustersServiceState) => clusters.get(clusterUri ?? '')?.[field],
    [clusterUri, field],
  );
  return useStoreSelector('clustersService', getField);
}
