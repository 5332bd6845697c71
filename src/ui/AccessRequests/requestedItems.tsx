import { Label } from '#design/Label';
import type { Resource } from '#gen/varnek/lib/orvane/v1/access_request';

/** The resources that an access request is for. */
export function ResourcesRequested({ resources }: { resources: readonly Resource[] }) {
  return (
    <div>
      {resources.map((resource) => {
        const name = formattedName(resource);
        return (
          <Label key={`${resource.id?.kind} ${name}`} kind="secondary" mr={1}>
            {resource.details?.friendlyName || name}
          </Label>
        );
      })}
    </div>
  );
}

export function RolesRequested({ roles }: { roles: readonly string[] }) {
  return (
    <div>
      {roles.toSorted().map((role) => (
        <Label key={role} kind="secondary" mr={1}>
          {role}
        </Label>
      ))}
    </div>
  );
}

/** A resource's name, with that of the part of it that is asked for. */
export function formattedName({ id }: Pick<Resource, 'id'>): string {
  return [id?.name, id?.subResourceName].filter(Boolean).join('/');
}
