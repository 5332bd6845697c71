import type { Agent, HealthStatus, Resource } from './model';

/** The name under which people know a resource. */
export function displayNameOf(resource: Resource): string {
  return resource.kind === 'node' ? resource.hostname : resource.name;
}

/** The texts that a search looks through. */
export function searchedTextsOf(resource: Resource): string[] {
  return [
    resource.name,
    ...ownTextsOf(resource),
    ...resource.labels.flatMap((label) => [label.name, label.value]),
  ];
}

function ownTextsOf(resource: Resource): string[] {
  switch (resource.kind) {
    case 'node':
      return [resource.hostname, resource.addr];
    case 'db':
      return [resource.desc, resource.protocol, resource.type];
    case 'app':
      return [resource.friendlyName, resource.desc, resource.publicAddr];
    case 'windows_desktop':
      return [resource.addr];
    case 'kube_cluster':
      return [];
  }
}

/** The health of a target as a whole: "mixed" when its agents disagree. */
type TargetHealth = { status: HealthStatus | 'mixed'; error: string; message: string };

export function healthOf(resource: Resource): TargetHealth | undefined {
  if (resource.kind !== 'db' && resource.kind !== 'kube_cluster') return undefined;

  const worst = resource.agents.find((agent) => agent.health.status !== 'healthy') ?? resource.agents[0];
  if (!worst) return undefined;
  return agree(resource.agents) ? worst.health : { ...worst.health, status: 'mixed' };
}

function agree(agents: Agent[]): boolean {
  return new Set(agents.map((agent) => agent.health.status)).size === 1;
}

/** The key under which users pin a resource; it is always in lower case. */
export function pinKeyOf(resource: Resource): string {
  switch (resource.kind) {
    case 'node':
      return `${resource.hostname}/${resource.name}/node`.toLowerCase();
    case 'app':
      return [resource.friendlyName, resource.name, 'app'].filter(Boolean).join('/').toLowerCase();
    default:
      return `${resource.name}/${resource.kind}`.toLowerCase();
  }
}
