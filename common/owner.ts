import type { Cluster } from '#gen/varnek/lib/orvane/v1/cluster';
import { getUserName } from './user';

/** To whom belongs what outlives a login, such as a shared computer or the list of connections. */
export type Owner = {
  /** Empty for nobody. */
  userName: string;
  /** The `zeqHome` in which this user was seen last. */
  zeqHome: string;
};

/**
 * The owner by now: whoever is logged in. A login that is missing has ended only when it is missing in the `zeqHome` where
 * it was seen last. After a slip in the settings another one is read, in which nobody may be known.
 */
export function getOwnerNow(last: Owner, cluster: Cluster | undefined, zeqHome: string): Owner {
  const userName = getUserName(cluster);
  const isUnknown = cluster?.profileStatusError || last.zeqHome !== zeqHome;
  return !userName && isUnknown ? last : { userName, zeqHome };
}
