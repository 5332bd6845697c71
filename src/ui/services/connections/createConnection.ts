import { unique } from '#common/unique';
import type {
  DocumentDesktopSession,
  DocumentGateway,
  DocumentGatewayKube,
  DocumentZeqNode,
  WorkspaceDocument,
} from '../documents/document';
import type { TrackedConnection } from './trackedConnection';

export type ConnectionDocument =
  DocumentZeqNode | DocumentGateway | DocumentGatewayKube | DocumentDesktopSession;

/** True for tabs whose connection is listed; a proxy's from the moment when it has a port. */
export function isConnectionDocument(document: WorkspaceDocument): document is ConnectionDocument {
  switch (document.kind) {
    case 'doc.gateway':
      return Boolean(document.port);
    case 'doc.gateway_kube':
    case 'doc.terminal_zeq_node':
    case 'doc.desktop_session':
      return true;
    default:
      return false;
  }
}

export function createConnection(document: ConnectionDocument): TrackedConnection {
  const base = { id: unique(), title: document.title };
  switch (document.kind) {
    case 'doc.terminal_zeq_node': {
      const { login, serverUri, status } = document;
      return { ...base, kind: 'connection.server', connected: status === 'connected', login, serverUri };
    }
    case 'doc.gateway':
      return {
        ...base,
        kind: 'connection.gateway',
        connected: true,
        port: document.port ?? '',
        targetUri: document.targetUri,
        targetUser: document.targetUser,
        targetName: document.targetName,
        targetSubresourceName: document.targetSubresourceName,
        targetProtocol: document.targetProtocol,
        autoUserProvisioning: document.autoUserProvisioning,
      };
    case 'doc.gateway_kube':
      return { ...base, kind: 'connection.kube', connected: true, kubeUri: document.targetUri };
    case 'doc.desktop_session': {
      const { desktopUri, login } = document;
      return { ...base, kind: 'connection.desktop', connected: true, desktopUri, login };
    }
  }
}
