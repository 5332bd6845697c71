import { unique } from '#common/unique';
import {
  type AppUri,
  type ClusterUri,
  type DatabaseUri,
  type DocumentUri,
  type KubeUri,
  type RootClusterUri,
  routing,
  type ServerUri,
  type WindowsDesktopUri,
} from '#common/uri/routing';
import type { Report } from '#gen/varnek/lib/dore/diag/v1/report';
import { getDefaultDocumentClusterQueryParams } from './clusterQuery';
import type {
  AccessRequestDocumentState,
  DocumentAccessRequests,
  DocumentAuthorizeWebSession,
  DocumentCluster,
  DocumentClusterQueryParams,
  DocumentDesktopSession,
  DocumentDoreDiagReport,
  DocumentDoreInfo,
  DocumentGateway,
  DocumentGatewayCliClient,
  DocumentGatewayKube,
  DocumentNodeshare,
  DocumentOrigin,
  DocumentZeqNode,
  DoreLauncherArgs,
  WebSessionRequest,
} from './document';
import { getAccessRequestDocumentTitle, getDocumentGatewayTitle } from './documentTitle';

/** The functions of this file only build the record of a tab; the documents service adds and opens it. */

export function createDocumentUri(): DocumentUri {
  return routing.getDocUri({ docId: unique() });
}

export function createClusterDocument(params: {
  clusterUri: ClusterUri;
  queryParams?: DocumentClusterQueryParams;
}): DocumentCluster {
  return {
    uri: createDocumentUri(),
    kind: 'doc.cluster',
    title: routing.parseClusterName(params.clusterUri),
    clusterUri: params.clusterUri,
    queryParams: params.queryParams ?? getDefaultDocumentClusterQueryParams(),
  };
}

export function createAccessRequestDocument(params: {
  clusterUri: RootClusterUri;
  state: AccessRequestDocumentState;
  requestId?: string;
}): DocumentAccessRequests {
  return {
    uri: createDocumentUri(),
    kind: 'doc.access_requests',
    title: getAccessRequestDocumentTitle(params),
    ...withoutAbsent(params),
  };
}

/** The caller fills in the title and the login. */
export function createZeqNodeDocument(
  serverUri: ServerUri,
  { origin }: { origin: DocumentOrigin },
): DocumentZeqNode {
  const ids = routing.parseServerUri(serverUri)?.params;
  if (!ids) throw new Error(`"${serverUri}" is not the URI of a server.`);
  return {
    uri: createDocumentUri(),
    kind: 'doc.terminal_zeq_node',
    title: '',
    ...getClusterIds(serverUri),
    serverId: ids.serverId,
    serverUri,
    login: '',
    status: 'connecting',
    origin,
  };
}

type GatewayParams = Partial<Omit<DocumentGateway, 'uri' | 'kind' | 'title' | 'status'>> & {
  targetUri: DatabaseUri | AppUri;
  targetUser: string;
  targetName: string;
  origin: DocumentOrigin;
};

export function createGatewayDocument(params: GatewayParams): DocumentGateway {
  return {
    uri: createDocumentUri(),
    kind: 'doc.gateway',
    title: getDocumentGatewayTitle(params) ?? '',
    status: '',
    ...withoutAbsent(params),
  };
}

export function createGatewayCliDocument(params: {
  title: string;
  targetUri: DatabaseUri;
  targetUser: string;
  targetName: string;
  targetProtocol: string;
}): DocumentGatewayCliClient {
  return {
    uri: createDocumentUri(),
    kind: 'doc.gateway_cli_client',
    status: 'connecting',
    ...getClusterIds(params.targetUri),
    ...params,
  };
}

export function createGatewayKubeDocument(params: {
  targetUri: KubeUri;
  origin: DocumentOrigin;
}): DocumentGatewayKube {
  return {
    uri: createDocumentUri(),
    kind: 'doc.gateway_kube',
    title: routing.parseKubeUri(params.targetUri)?.params.kubeId ?? '',
    status: '',
    ...getClusterIds(params.targetUri),
    ...params,
  };
}

export function createNodeshareDocument(rootClusterUri: RootClusterUri): DocumentNodeshare {
  return {
    uri: createDocumentUri(),
    kind: 'doc.nodeshare',
    title: 'Nodeshare',
    rootClusterUri,
    status: '',
  };
}

export function createAuthorizeWebSessionDocument(params: {
  rootClusterUri: RootClusterUri;
  webSessionRequest: WebSessionRequest;
}): DocumentAuthorizeWebSession {
  return {
    uri: createDocumentUri(),
    kind: 'doc.authorize_web_session',
    title: 'Authorize Web Session',
    ...params,
  };
}

export function createDoreDiagReportDocument(params: {
  rootClusterUri: RootClusterUri;
  report: Report;
}): DocumentDoreDiagReport {
  return {
    uri: createDocumentUri(),
    kind: 'doc.dore_diag_report',
    title: 'DOre Diagnostic Report',
    ...params,
  };
}

export function createDoreInfoDocument(params: {
  rootClusterUri: RootClusterUri;
  launcherArgs?: DoreLauncherArgs;
}): DocumentDoreInfo {
  return { uri: createDocumentUri(), kind: 'doc.dore_info', title: 'DOre', ...withoutAbsent(params) };
}

export function createDesktopSessionDocument(params: {
  desktopUri: WindowsDesktopUri;
  login: string;
  origin: DocumentOrigin;
}): DocumentDesktopSession {
  const ids = routing.parseWindowsDesktopUri(params.desktopUri)?.params;
  return {
    uri: createDocumentUri(),
    kind: 'doc.desktop_session',
    title: ids ? `${params.login} on ${ids.windowsDesktopId}` : 'Unknown',
    status: '',
    ...params,
  };
}

function getClusterIds(uri: string): { rootClusterId: string; leafClusterId?: string } {
  const ids = routing.parseClusterUri(uri)?.params;
  if (!ids) throw new Error(`"${uri}" is not the URI of anything inside a cluster.`);
  const { rootClusterId, leafClusterId } = ids;
  return withoutAbsent({ rootClusterId, leafClusterId });
}

/** Documents hold no field without a value: they are compared with stored ones field by field. */
function withoutAbsent<Fields extends object>(fields: Fields): Fields {
  return Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== undefined)) as Fields;
}
