import type { LoggedInUser } from '#gen/varnek/lib/orvane/v1/cluster';

/**
 * True when the user may now reach other resources than before. Logging in doesn't count as a change: nothing of
 * the cluster was shown until then.
 */
export function hasAccessChanged(
  previousUser: LoggedInUser | undefined,
  nextUser: LoggedInUser | undefined,
): boolean {
  if (!previousUser?.name || !nextUser?.name) return false;
  return (
    previousUser.name !== nextUser.name ||
    !areArraysEqual(previousUser.roles, nextUser.roles) ||
    !areArraysEqual(previousUser.activeRequests, nextUser.activeRequests)
  );
}

/** Compares what the lists hold; order and repetitions don't count. */
function areArraysEqual(a: string[], b: string[]): boolean {
  const setA = new Set(a);
  const setB = new Set(b);
  return setA.size === setB.size && a.every((item) => setB.has(item));
}
