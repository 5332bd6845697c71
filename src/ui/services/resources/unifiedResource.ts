import type { App } from '#gen/varnek/lib/orvane/v1/app';
import type { Database } from '#gen/varnek/lib/orvane/v1/database';
import type { Kube } from '#gen/varnek/lib/orvane/v1/kube';
import type { PaginatedResource } from '#gen/varnek/lib/orvane/v1/resource_requests';
import type { Server } from '#gen/varnek/lib/orvane/v1/server';
import type { WindowsDesktop } from '#gen/varnek/lib/orvane/v1/windows_desktop';

/** One entry of a cluster's listing. */
export type UnifiedResource = {
  /** The user sees the resource, but needs an access request to use it. */
  requiresRequest: boolean;
} & (
  | { kind: 'server'; resource: Server }
  | { kind: 'database'; resource: Database }
  | { kind: 'app'; resource: App }
  | { kind: 'kube'; resource: Kube }
  | { kind: 'windows_desktop'; resource: WindowsDesktop }
);

/** Nothing for a kind that this version doesn't know. */
export function toUnifiedResource({
  resource,
  requiresRequest,
}: PaginatedResource): UnifiedResource | undefined {
  switch (resource.oneofKind) {
    case 'server':
      return { kind: 'server', resource: resource.server, requiresRequest };
    case 'database':
      return { kind: 'database', resource: resource.database, requiresRequest };
    case 'app':
      return { kind: 'app', resource: resource.app, requiresRequest };
    case 'kube':
      return { kind: 'kube', resource: resource.kube, requiresRequest };
    case 'windowsDesktop':
      return { kind: 'windows_desktop', resource: resource.windowsDesktop, requiresRequest };
    default:
      return undefined;
  }
}
