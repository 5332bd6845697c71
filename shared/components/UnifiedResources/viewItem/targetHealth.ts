import type { TargetHealth as DaemonTargetHealth } from '#gen/varnek/lib/orvane/v1/target_health';

/** What the services in front of a database or a Kubernetes cluster say about their connection to it. */
export type TargetHealth = Pick<DaemonTargetHealth, 'status' | 'error' | 'message'>;

export function makeTargetHealth(health: TargetHealth | undefined): TargetHealth | undefined {
  return health && { status: health.status, error: health.error, message: health.message };
}

/** Whether to warn the user before they connect. */
export function shouldWarnResourceStatus(status: string | undefined): boolean {
  return status === 'unhealthy' || status === 'mixed';
}
