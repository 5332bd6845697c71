import type { Cluster } from '#gen/varnek/lib/orvane/v1/cluster';

/** The user who is logged in to a cluster; empty for nobody. */
export function getUserName(cluster: Cluster | undefined): string {
  return cluster?.loggedInUser?.name ?? '';
}

/** Whether the previous user has logged out or been replaced by another one. */
export function hasUserLeft(before: Cluster | undefined, now: Cluster | undefined): boolean {
  const userName = getUserName(before);
  return userName !== '' && userName !== getUserName(now);
}
