import {
  fillTemplate,
  type Match,
  matchStart,
  matchTemplate,
  type TemplateIds,
  type TemplateUri,
} from './template';

/** Templates of the URIs that name clusters, their resources, documents and gateways. */
export const paths = {
  rootCluster: '/clusters/:rootClusterId',
  leafCluster: '/clusters/:rootClusterId/leaves/:leafClusterId',
  serverRoot: '/clusters/:rootClusterId/servers/:serverId',
  serverLeaf: '/clusters/:rootClusterId/leaves/:leafClusterId/servers/:serverId',
  kubeRoot: '/clusters/:rootClusterId/kubes/:kubeId',
  kubeLeaf: '/clusters/:rootClusterId/leaves/:leafClusterId/kubes/:kubeId',
  kubeResourceNamespaceRoot: '/clusters/:rootClusterId/kubes/:kubeId/namespaces/:kubeNamespaceId',
  kubeResourceNamespaceLeaf:
    '/clusters/:rootClusterId/leaves/:leafClusterId/kubes/:kubeId/namespaces/:kubeNamespaceId',
  dbRoot: '/clusters/:rootClusterId/dbs/:dbId',
  dbLeaf: '/clusters/:rootClusterId/leaves/:leafClusterId/dbs/:dbId',
  appRoot: '/clusters/:rootClusterId/apps/:appId',
  appLeaf: '/clusters/:rootClusterId/leaves/:leafClusterId/apps/:appId',
  windowsDesktopRoot: '/clusters/:rootClusterId/windows_desktops/:windowsDesktopId',
  windowsDesktopLeaf: '/clusters/:rootClusterId/leaves/:leafClusterId/windows_desktops/:windowsDesktopId',
  docHome: '/docs/home',
  doc: '/docs/:docId',
  gateway: '/gateways/:gatewayId',
} as const;

type Paths = typeof paths;

export type RootClusterUri = TemplateUri<Paths['rootCluster']>;
type LeafClusterUri = TemplateUri<Paths['leafCluster']>;
export type ClusterUri = RootClusterUri | LeafClusterUri;
export type ServerUri = TemplateUri<Paths['serverRoot' | 'serverLeaf']>;
export type KubeUri = TemplateUri<Paths['kubeRoot' | 'kubeLeaf']>;
export type KubeResourceNamespaceUri = TemplateUri<
  Paths['kubeResourceNamespaceRoot' | 'kubeResourceNamespaceLeaf']
>;
export type DatabaseUri = TemplateUri<Paths['dbRoot' | 'dbLeaf']>;
export type AppUri = TemplateUri<Paths['appRoot' | 'appLeaf']>;
export type WindowsDesktopUri = TemplateUri<Paths['windowsDesktopRoot' | 'windowsDesktopLeaf']>;
export type DocumentUri = TemplateUri<Paths['doc']>;
export type GatewayUri = TemplateUri<Paths['gateway']>;

/** The ids in a URI of the root form, and the leaf cluster's id when the URI has the leaf form. */
type IdsOf<RootForm extends keyof Paths> = TemplateIds<Paths[RootForm]> & { leafClusterId?: string };

type ClusterIds = IdsOf<'rootCluster'>;
type ServerIds = IdsOf<'serverRoot'>;
type KubeIds = IdsOf<'kubeRoot'>;
type KubeResourceNamespaceIds = IdsOf<'kubeResourceNamespaceRoot'>;
type DatabaseIds = IdsOf<'dbRoot'>;
type AppIds = IdsOf<'appRoot'>;
type WindowsDesktopIds = IdsOf<'windowsDesktopRoot'>;

/** Parses, builds and compares resource URIs. Parsing ignores letter case and one trailing slash. */
export const routing = {
  parseUri: matchTemplate,

  /** Returns the ids of the cluster that the URI names or belongs to. */
  parseClusterUri(uri: string): Match<ClusterIds> | undefined {
    return matchStart(uri, paths.leafCluster) ?? matchStart(uri, paths.rootCluster);
  },
  parseServerUri(uri: string): Match<ServerIds> | undefined {
    return matchTemplate(uri, paths.serverLeaf) ?? matchTemplate(uri, paths.serverRoot);
  },
  parseKubeUri(uri: string): Match<KubeIds> | undefined {
    return matchTemplate(uri, paths.kubeLeaf) ?? matchTemplate(uri, paths.kubeRoot);
  },
  parseKubeResourceNamespaceUri(uri: string): Match<KubeResourceNamespaceIds> | undefined {
    return (
      matchTemplate(uri, paths.kubeResourceNamespaceLeaf) ??
      matchTemplate(uri, paths.kubeResourceNamespaceRoot)
    );
  },
  parseDbUri(uri: string): Match<DatabaseIds> | undefined {
    return matchTemplate(uri, paths.dbLeaf) ?? matchTemplate(uri, paths.dbRoot);
  },
  parseAppUri(uri: string): Match<AppIds> | undefined {
    return matchTemplate(uri, paths.appLeaf) ?? matchTemplate(uri, paths.appRoot);
  },
  parseWindowsDesktopUri(uri: string): Match<WindowsDesktopIds> | undefined {
    return matchTemplate(uri, paths.windowsDesktopLeaf) ?? matchTemplate(uri, paths.windowsDesktopRoot);
  },

  /** The leaf cluster's name, or the root cluster's profile name; empty for a URI outside clusters. */
  parseClusterName(uri: string): string {
    const ids = routing.parseClusterUri(uri)?.params;
    return ids?.leafClusterId ?? ids?.rootClusterId ?? '';
  },

  /** The root cluster that the URI names or belongs to; throws for a URI outside clusters. */
  ensureRootClusterUri(uri: string): RootClusterUri {
    return fillTemplate(paths.rootCluster, clusterIdsOf(uri));
  },
  /** The cluster, root or leaf, that the URI names or belongs to; throws for a URI outside clusters. */
  ensureClusterUri(uri: string): ClusterUri {
    return routing.getClusterUri(clusterIdsOf(uri));
  },
  /** The Kubernetes cluster of a namespace; throws for any other URI. */
  ensureKubeUri(uri: string): KubeUri {
    const match = routing.parseKubeResourceNamespaceUri(uri);
    if (!match) throw new Error(`"${uri}" is not the URI of a Kubernetes namespace.`);
    return routing.getKubeUri(match.params);
  },

  getClusterUri(ids: ClusterIds): ClusterUri {
    return inLeaf(ids) ? fillTemplate(paths.leafCluster, ids) : fillTemplate(paths.rootCluster, ids);
  },
  getServerUri(ids: ServerIds): ServerUri {
    return inLeaf(ids) ? fillTemplate(paths.serverLeaf, ids) : fillTemplate(paths.serverRoot, ids);
  },
  getKubeUri(ids: KubeIds): KubeUri {
    return inLeaf(ids) ? fillTemplate(paths.kubeLeaf, ids) : fillTemplate(paths.kubeRoot, ids);
  },
  getKubeResourceNamespaceUri(ids: KubeResourceNamespaceIds): KubeResourceNamespaceUri {
    return inLeaf(ids)
      ? fillTemplate(paths.kubeResourceNamespaceLeaf, ids)
      : fillTemplate(paths.kubeResourceNamespaceRoot, ids);
  },
  getDbUri(ids: DatabaseIds): DatabaseUri {
    return inLeaf(ids) ? fillTemplate(paths.dbLeaf, ids) : fillTemplate(paths.dbRoot, ids);
  },
  getAppUri(ids: AppIds): AppUri {
    return inLeaf(ids) ? fillTemplate(paths.appLeaf, ids) : fillTemplate(paths.appRoot, ids);
  },
  getWindowsDesktopUri(ids: WindowsDesktopIds): WindowsDesktopUri {
    return inLeaf(ids)
      ? fillTemplate(paths.windowsDesktopLeaf, ids)
      : fillTemplate(paths.windowsDesktopRoot, ids);
  },
  getDocUri(ids: { docId: string }): DocumentUri {
    return fillTemplate(paths.doc, ids);
  },

  /** True for a server of this very cluster: those of a leaf don't count as the root cluster's. */
  isClusterServer: (clusterUri: string, uri: string) => uri.startsWith(`${clusterUri}/servers/`),
  isClusterKube: (clusterUri: string, uri: string) => uri.startsWith(`${clusterUri}/kubes/`),
  isClusterDb: (clusterUri: string, uri: string) => uri.startsWith(`${clusterUri}/dbs/`),
  isClusterApp: (clusterUri: string, uri: string) => uri.startsWith(`${clusterUri}/apps/`),

  /** True for a leaf cluster and for anything inside one. */
  isLeafCluster: (uri: string) => routing.parseClusterUri(uri)?.params.leafClusterId !== undefined,
  /** True for everything else, also for a URI outside clusters. */
  isRootCluster: (uri: string) => !routing.isLeafCluster(uri),

  /** True when both belong to the same root cluster. */
  belongsToProfile: (clusterUri: string, resourceUri: string) =>
    routing.ensureRootClusterUri(clusterUri) === routing.ensureRootClusterUri(resourceUri),
  belongsToKube: (kubeUri: string, namespaceUri: string) => routing.ensureKubeUri(namespaceUri) === kubeUri,

  isServerUri: (uri: string): uri is ServerUri => routing.parseServerUri(uri) !== undefined,
  isDatabaseUri: (uri: string): uri is DatabaseUri => routing.parseDbUri(uri) !== undefined,
  isKubeUri: (uri: string): uri is KubeUri => routing.parseKubeUri(uri) !== undefined,
  isAppUri: (uri: string): uri is AppUri => routing.parseAppUri(uri) !== undefined,
  isWindowsDesktopUri: (uri: string): uri is WindowsDesktopUri =>
    routing.parseWindowsDesktopUri(uri) !== undefined,
};

function clusterIdsOf(uri: string): ClusterIds {
  const match = routing.parseClusterUri(uri);
  if (!match) throw new Error(`"${uri}" is not the URI of a cluster or of anything inside one.`);
  return match.params;
}

function inLeaf<Ids extends { leafClusterId?: string }>(ids: Ids): ids is Ids & { leafClusterId: string } {
  return Boolean(ids.leafClusterId);
}
