import os from 'node:os';
import type { Resource, Role } from './model';

const rolePrefix = 'nodeshare-';

/** Tells whose computer a server is; the usual servers of a cluster are nobody's. */
export function ownerOf({ labels }: Resource): string | undefined {
  return labels.find(({ name }) => name === 'varnek/nodeshare/owner')?.value;
}

/** Opens the computers that a user shares, for logins as whoever runs the application there. */
export function sharingRoleOf(owner: string): Role {
  return {
    name: `${rolePrefix}${owner}`,
    kinds: ['node'],
    opensComputersOf: owner,
    logins: [os.userInfo().username],
    databaseUsers: [],
  };
}

/** Finds such a role by its name; it exists as soon as somebody has it. */
export function findSharingRole(name: string): Role | undefined {
  return name.startsWith(rolePrefix) ? sharingRoleOf(name.slice(rolePrefix.length)) : undefined;
}
