import { getDocumentGatewayTargetUriKind } from '../documents/documentTitle';
import type { GatewayConnection, TrackedConnection } from './trackedConnection';

/** The short name of what is at the other end of a connection. */
export function getKindName(connection: TrackedConnection): string {
  switch (connection.kind) {
    case 'connection.server':
      return 'SSH';
    case 'connection.gateway':
      return getGatewayKindName(connection);
    case 'connection.kube':
      return 'KUBE';
    case 'connection.desktop':
      return 'DESKTOP';
  }
}

function getGatewayKindName({ targetUri, targetProtocol }: GatewayConnection): string {
  switch (getDocumentGatewayTargetUriKind(targetUri)) {
    case 'db':
      return 'DB';
    case 'app':
      return targetProtocol === 'MCP' || targetProtocol === 'LLM' ? targetProtocol : 'APP';
    case undefined:
      return 'UNKNOWN';
  }
}
