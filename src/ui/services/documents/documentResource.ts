import { routing } from '#common/uri/routing';
import type { WorkspaceDocument } from './document';

/** The cluster that the tab is about, or the resource in it; nothing for a blank tab. */
export function getResourceUri(document: WorkspaceDocument): string | undefined {
  switch (document.kind) {
    case 'doc.cluster':
    case 'doc.access_requests':
      return document.clusterUri;
    case 'doc.gateway':
    case 'doc.gateway_cli_client':
    case 'doc.gateway_kube':
      return document.targetUri;
    case 'doc.terminal_zeq_node':
      return document.serverUri;
    case 'doc.terminal_shell':
      return routing.getClusterUri(document);
    case 'doc.nodeshare':
    case 'doc.authorize_web_session':
    case 'doc.dore_diag_report':
    case 'doc.dore_info':
      return document.rootClusterUri;
    case 'doc.desktop_session':
      return document.desktopUri;
    case 'doc.blank':
      return undefined;
  }
}
