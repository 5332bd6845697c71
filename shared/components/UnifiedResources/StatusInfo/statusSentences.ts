import type { ResourceServer } from './resourceServer';

/** What the state of a database's services means for its users, a sentence for each state. */
export function describeDatabaseServers(servers: ResourceServer[]): string[] {
  const count = (status: string) =>
    servers.filter(({ targetHealth }) => targetHealth?.status === status).length;
  const unhealthy = count('unhealthy');
  const unknown = count('unknown');
  if (unhealthy === 0) return [unknownStatus(unknown)];
  return unknown === 0 ? [unhealthyStatus(unhealthy)] : [unhealthyStatus(unhealthy), unknownStatus(unknown)];
}

export function unhealthyStatus(count: number): string {
  return `${proxyingServices(count)} cannot reach the database endpoint.`;
}

export function unknownStatus(count: number): string {
  return `${proxyingServices(count)} ${count > 1 ? 'are' : 'is'} not running network health checks for the database endpoint. User connections will not be routed through affected Varnek database services as long as other database services report a healthy connection to the database.`;
}

function proxyingServices(count: number): string {
  const services = count > 1 ? 'Some Varnek database services' : 'A Varnek database service';
  return `${services} proxying access to this database`;
}
