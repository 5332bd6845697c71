import type { Cluster } from '#gen/varnek/lib/orvane/v1/cluster';

/**
 * Whether resources are listed that the user would have to request first. None are, whatever the cluster offers, as
 * long as no screen sends a request.
 */
export function offersAccessRequests(_rootCluster: Cluster | undefined): boolean {
  return false;
}
