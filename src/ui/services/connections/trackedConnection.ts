import type { AppUri, DatabaseUri, KubeUri, ServerUri, WindowsDesktopUri } from '#common/uri/routing';
import type { AutoUserProvisioning } from '#gen/varnek/lib/orvane/v1/database';

/** A connection that the user has made once; it stays in the list when its tab is gone. */
export type TrackedConnection = ServerConnection | GatewayConnection | KubeConnection | DesktopConnection;

interface Base {
  id: string;
  title: string;
  connected: boolean;
}

export interface ServerConnection extends Base {
  kind: 'connection.server';
  login: string;
  serverUri: ServerUri;
}

export interface GatewayConnection extends Base {
  kind: 'connection.gateway';
  /** The local port. */
  port: string;
  targetUri: DatabaseUri | AppUri;
  targetUser: string;
  targetName: string;
  targetSubresourceName?: string;
  targetProtocol?: string;
  autoUserProvisioning?: AutoUserProvisioning;
}

export interface KubeConnection extends Base {
  kind: 'connection.kube';
  kubeUri: KubeUri;
}

export interface DesktopConnection extends Base {
  kind: 'connection.desktop';
  desktopUri: WindowsDesktopUri;
  login: string;
}

export type ConnectionTrackerState = { connections: TrackedConnection[] };

/** The server, database, application, Kubernetes cluster or desktop at the other end. */
export function getConnectionTargetUri(connection: TrackedConnection): string {
  switch (connection.kind) {
    case 'connection.server':
      return connection.serverUri;
    case 'connection.gateway':
      return connection.targetUri;
    case 'connection.kube':
      return connection.kubeUri;
    case 'connection.desktop':
      return connection.desktopUri;
  }
}
