import type { Resource, Role } from './model';

/** Tells what a set of roles lets their holder reach, and as whom. */
export class Access {
  readonly #roles: readonly Role[];

  constructor(roles: readonly Role[]) {
    this.#roles = roles;
  }

  reaches(resource: Resource): boolean {
    return this.#rolesFor(resource).length > 0;
  }

  loginsFor(resource: Resource): string[] {
    return unique(this.#rolesFor(resource).flatMap((role) => role.logins));
  }

  databaseUsersFor(resource: Resource): string[] {
    return unique(this.#rolesFor(resource).flatMap((role) => role.databaseUsers));
  }

  allowsAnyDatabaseUser(resource: Resource): boolean {
    return this.#rolesFor(resource).some((role) => role.anyDatabaseUser);
  }

  get administers(): boolean {
    return this.#roles.some((role) => role.administers);
  }

  get reviews(): boolean {
    return this.#roles.some((role) => role.reviews);
  }

  #rolesFor(resource: Resource): Role[] {
    const environment = resource.labels.find((label) => label.name === 'env')?.value ?? '';
    return this.#roles.filter(
      (role) =>
        (role.kinds?.includes(resource.kind) ?? true) && (role.environments?.includes(environment) ?? true),
    );
  }
}

function unique(names: string[]): string[] {
  return [...new Set(names)];
}
