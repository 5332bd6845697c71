import type { Grant } from '../profiles/profile';
import { Access } from '../world/access';
import type { Cluster, RootCluster } from '../world/model';
import { findRoles } from '../world/world';

type Roles = { roles: string[]; activeRequests: Grant[] };

/** What a login lets its user reach in a cluster: by the user's own roles, and by assumed access requests. */
export function accessOfSession(root: RootCluster, cluster: Cluster, session: Roles): Access {
  const whole = session.activeRequests.filter(({ resources }) => !resources).flatMap(({ roles }) => roles);
  const limited = session.activeRequests.flatMap(({ roles, resources }) =>
    resources ? [{ roles: findRoles(root, roles), resources }] : [],
  );
  return new Access(
    findRoles(root, [...new Set([...session.roles, ...whole])]),
    limited.map(({ roles, resources }) => ({
      roles,
      covers: ({ kind, name }, namespace) =>
        resources.some(
          (one) =>
            one.cluster === cluster.name &&
            one.kind === kind &&
            one.name === name &&
            (!namespace || !one.namespace || one.namespace === namespace),
        ),
    })),
  );
}

/** The roles of a login as the user sees them. */
export function rolesOf({ roles, activeRequests }: Roles): string[] {
  return [...new Set([...roles, ...activeRequests.flatMap((request) => request.roles)])];
}
