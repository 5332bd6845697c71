import { type Cluster, ShowResources } from '#gen/varnek/lib/orvane/v1/cluster';

/** Whether users of the cluster see all resources that they could request beside those that they can use. */
export function showsRequestableResources(rootCluster: Cluster | undefined): boolean {
  return (
    rootCluster?.showResources === ShowResources.REQUESTABLE &&
    rootCluster.features?.advancedAccessWorkflows === true
  );
}
