import { isValid } from '../profiles/profile';
import type { ProfileStore } from '../profiles/profileStore';
import type { RootCluster } from '../world/model';
import { clustersOf, findRootCluster } from '../world/world';

type ServedNames = {
  /** Below these lie the applications. */
  zones: string[];
  /** A server is its host name, a point and the name of its cluster. */
  clusters: string[];
  /** Profiles without a valid session: any name that isn't served might belong to them. */
  expiredProfiles: string[];
};

/** Reads the logins anew, so that a new one counts at once. */
export async function findServedNames(profiles: ProfileStore): Promise<ServedNames> {
  const logins = (await profiles.list()).flatMap((stored) => {
    const session = 'profile' in stored ? stored.profile.session : undefined;
    const root = findRootCluster(stored.name);
    return session && root ? [{ name: stored.name, root, isValid: isValid(session) }] : [];
  });
  const roots = logins.filter(({ isValid }) => isValid).map(({ root }) => root);
  return {
    zones: [...new Set(roots.flatMap(getAppZones))],
    clusters: roots.flatMap((root) => clustersOf(root).map(({ name }) => name)),
    expiredProfiles: logins.filter(({ isValid }) => !isValid).map(({ name }) => name),
  };
}

/** Applications with a page open in the browser; DOre is for all others. */
function getAppZones(root: RootCluster): string[] {
  return root
    .resources()
    .flatMap((resource) =>
      resource.kind === 'app' && resource.endpointUri.startsWith('tcp://')
        ? [resource.publicAddr.slice(resource.publicAddr.indexOf('.') + 1)]
        : [],
    );
}
