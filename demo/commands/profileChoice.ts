import { isValid, type Session } from '../profiles/profile';
import type { ProfileStore } from '../profiles/profileStore';
import type { RootCluster } from '../world/model';
import { findRootCluster, profileNameOf } from '../world/world';
import { CommandError } from './command';

/** Finds the cluster that a command is about: by its flag, else by the terminal that it runs in. */
export function chooseCluster(proxyFlag: string | undefined): RootCluster {
  const proxy = proxyFlag || process.env.VARNEK_PROXY;
  if (!proxy) throw new CommandError('Name the cluster with --proxy=<address>.');

  const cluster = findRootCluster(proxy);
  if (!cluster) throw new CommandError(`No cluster answers at ${proxy}.`);
  return cluster;
}

export async function requireSession(profiles: ProfileStore, cluster: RootCluster): Promise<Session> {
  const name = profileNameOf(cluster);
  const stored = await profiles.find(name);
  const advice = `Log in with: zeq login --proxy=${name}`;

  if (stored && 'problem' in stored) throw new CommandError(stored.problem);
  if (!stored?.profile.session) throw new CommandError(`You are not logged in to ${name}. ${advice}`);
  if (!isValid(stored.profile.session)) {
    throw new CommandError(`Your session for ${name} has expired. ${advice}`);
  }
  return stored.profile.session;
}
