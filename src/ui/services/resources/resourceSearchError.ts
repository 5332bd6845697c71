import { getErrorMessage } from '#common/error';
import type { ClusterUri } from '#common/uri/routing';

type GetClusterName = (clusterUri: ClusterUri) => string;

/** The search of one cluster failed; its cause is the daemon's own error. */
export class ResourceSearchError extends Error {
  override readonly name = 'ResourceSearchError';

  constructor(
    readonly clusterUri: ClusterUri,
    override readonly cause: unknown,
  ) {
    super(`Error while fetching resources from cluster ${clusterUri}`);
  }

  messageWithClusterName(getClusterName: GetClusterName, { capitalize } = { capitalize: true }): string {
    return `${capitalize ? 'Could' : 'could'} not fetch resources from ${getClusterName(this.clusterUri)}`;
  }

  messageAndCauseWithClusterName(getClusterName: GetClusterName): string {
    return `${this.messageWithClusterName(getClusterName)}:\n${getErrorMessage(this.cause)}`;
  }
}
