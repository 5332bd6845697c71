import type { ListedResource } from './sharedResource';

/**
 * Names a resource in the selection and among the pins. Pins are stored in the cluster, where other clients read them:
 * the format is fixed.
 */
export function generateUnifiedResourceKey(resource: ListedResource): string {
  return `${getNamePart(resource)}/${resource.kind}`.toLowerCase();
}

function getNamePart(resource: ListedResource): string {
  switch (resource.kind) {
    case 'node':
      return `${resource.hostname}/${resource.id}`;
    case 'app':
      return resource.friendlyName ? `${resource.friendlyName}/${resource.name}` : resource.name;
    default:
      return resource.name;
  }
}

/** The name by which people know a resource. */
export function getResourceName(resource: ListedResource): string {
  switch (resource.kind) {
    case 'node':
      return resource.hostname;
    case 'app':
      return resource.friendlyName || resource.name;
    default:
      return resource.name;
  }
}

/** Identifies a resource in the rendered list and in the health panel. */
export function getResourceId(resource: ListedResource): string {
  return `${resource.kind}/${resource.kind === 'node' ? resource.id : resource.name}`;
}
