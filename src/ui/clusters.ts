import { applyPatches, enableMapSet, enablePatches } from 'immer';
import type { ClusterMap } from '#common/clusterEvents';
import type { MainProcessClient } from '#src/bridge/page/mainProcessClient';

enablePatches();
enableMapSet();

/** Keeps a copy of the main process's clusters, built from its updates alone. */
export function followClusters(
  client: MainProcessClient,
  onChange: (clusters: ClusterMap) => void,
): () => void {
  let clusters: ClusterMap = new Map();
  return client.subscribeToClusterStore((update) => {
    clusters = update.kind === 'state' ? update.value : applyPatches(clusters, update.value);
    onChange(clusters);
  }).cleanup;
}
