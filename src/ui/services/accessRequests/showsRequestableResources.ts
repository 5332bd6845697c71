import { type Cluster, ShowResources } from '#gen/varnek/lib/orvane/v1/cluster';

/** Whether users of the cluster also see resources that they can't use yet, but can request. */
export function showsRequestableResources(rootCluster: Cluster | undefined): boolean {
  return (
    rootCluster?.showResources === ShowResources.REQUESTABLE &&
    rootCluster.features?.advancedAccessWorkflows === true
  );
}
