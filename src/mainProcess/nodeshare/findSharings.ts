import { readdir } from 'node:fs/promises';
import type { ClusterMap } from '#common/clusterEvents';
import { isErrnoException } from '#common/error';
import type { Owner } from '#common/owner';
import type { RuntimeSettings } from '#common/runtimeSettings';
import { type RootClusterUri, routing } from '#common/uri/routing';
import { getUserName } from '#common/user';
import type { Belonging } from '../loginGuard/loginGuard';
import { isAgentConfigFileCreated, readAgentOwner, writeAgentOwner } from './agentConfigFile';
import { getAgentsDir } from './agentPaths';
import type { AgentRunner } from './agentRunner';

/** The clusters with which this computer is shared, or would be again at the next start. */
export async function findSharings(
  settings: RuntimeSettings,
  zeqHome: string,
  agentRunner: AgentRunner,
  clusters: ClusterMap,
): Promise<Promise<Belonging>[]> {
  const names = await listNames(getAgentsDir(settings.userDataDir));
  return names.map(async (rootClusterId) => {
    const rootClusterUri = routing.ensureRootClusterUri(routing.getClusterUri({ rootClusterId }));
    const present = { userName: getUserName(clusters.get(rootClusterUri)), zeqHome };
    const owner = await followOwner(settings, rootClusterUri, present);
    return { rootClusterUri, owner, end: () => agentRunner.remove(rootClusterUri, owner.userName) };
  });
}

/**
 * Notes where the owner is seen now. Earlier versions noted nobody: what they configured belongs to whoever is logged in
 * when this one first sees it.
 */
async function followOwner(
  settings: RuntimeSettings,
  rootClusterUri: RootClusterUri,
  present: Owner,
): Promise<Owner> {
  const owner = await readAgentOwner(settings, rootClusterUri);
  const isPresent = owner.userName
    ? owner.userName === present.userName
    : present.userName !== '' && (await isAgentConfigFileCreated(settings, rootClusterUri));
  if (!isPresent) return owner;
  if (owner.zeqHome !== present.zeqHome) await writeAgentOwner(settings, rootClusterUri, present);
  return present;
}

async function listNames(directory: string): Promise<string[]> {
  try {
    const entries = await readdir(directory, { withFileTypes: true });
    return entries.filter((entry) => entry.isDirectory()).map(({ name }) => name);
  } catch (error) {
    if (isErrnoException(error, 'ENOENT')) return [];
    throw error;
  }
}
