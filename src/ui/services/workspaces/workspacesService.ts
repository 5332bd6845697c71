import type { Draft } from 'immer';
import { type ClusterUri, type RootClusterUri, routing } from '#common/uri/routing';
import type { UnifiedResourcePreferences } from '#gen/varnek/userpreferences/v1/unified_resource_preferences';
import { ImmutableStore } from '#shared/libs/stores/immutableStore';
import { AccessRequestsService } from '../accessRequests/accessRequestsService';
import type { ClustersService } from '../clusters/clustersService';
import type { ClusterConnectPrefill } from '../dialogs/dialog';
import type { ModalsService } from '../dialogs/modalsService';
import { DocumentsService } from '../documents/documentsService';
import type { NotificationsService } from '../notifications/notificationsService';
import type { StatePersistenceService } from '../state/statePersistenceService';
import { restorePersistedWorkspaces, toPersistedState } from './persistedWorkspaces';
import { toReopenedDocument } from './reopenedDocument';
import { getDefaultUnifiedResourcePreferences } from './resourcePreferences';
import type { PersistedWorkspace, Workspace, WorkspacesState } from './workspace';
import type { WorkspaceColor } from './workspaceColors';
import { getClearedWorkspaceState, getLocationToRestore, getWorkspaceDefaultState } from './workspaceState';
import { WorkspaceSwitch } from './workspaceSwitch';

/** What the last run left. It may name clusters that no longer exist. */
export type RestoredState = {
  rootClusterUri?: RootClusterUri;
  workspaces: ReadonlyMap<RootClusterUri, PersistedWorkspace>;
};

/** Keeps one workspace for each root cluster, says which one is active, and stores them with every change. */
export class WorkspacesService extends ImmutableStore<WorkspacesState> {
  private restoredState: RestoredState | undefined;
  private readonly documentsServicesCache = new Map<RootClusterUri, DocumentsService>();
  private readonly accessRequestsServicesCache = new Map<RootClusterUri, AccessRequestsService>();
  private readonly workspaceSwitch: WorkspaceSwitch;

  constructor(
    private readonly modalsService: ModalsService,
    private readonly clustersService: ClustersService,
    notificationsService: NotificationsService,
    private readonly statePersistenceService: StatePersistenceService,
  ) {
    super({ workspaces: new Map(), isInitialized: false });
    this.workspaceSwitch = new WorkspaceSwitch(this, modalsService, clustersService, notificationsService);
  }

  override setState(change: (draft: Draft<WorkspacesState>) => void): void {
    super.setState(change);
    this.persistState();
  }

  getRootClusterUri(): RootClusterUri | undefined {
    return this.state.rootClusterUri;
  }

  getWorkspaces(): ReadonlyMap<RootClusterUri, Workspace> {
    return this.state.workspaces;
  }

  getWorkspace(uri: RootClusterUri): Workspace | undefined {
    return this.state.workspaces.get(uri);
  }

  getActiveWorkspace(): Workspace | undefined {
    const uri = this.getRootClusterUri();
    return uri && this.getWorkspace(uri);
  }

  getConnectedWorkspacesClustersUri(): RootClusterUri[] {
    return [...this.state.workspaces.keys()].filter(
      (uri) => this.clustersService.findCluster(uri)?.connected,
    );
  }

  isDocumentActive(documentUri: string): boolean {
    return this.getActiveWorkspaceDocumentService()?.isActive(documentUri) ?? false;
  }

  doesResourceBelongToActiveWorkspace(resourceUri: string): boolean {
    const uri = this.getRootClusterUri();
    return uri !== undefined && routing.belongsToProfile(uri, resourceUri);
  }

  /** Settles when the user is there and has said whether to reopen the tabs of the last run, or won't get there. */
  async setActiveWorkspace(
    uri: RootClusterUri | undefined,
    prefill?: ClusterConnectPrefill,
  ): Promise<{ isAtDesiredWorkspace: boolean }> {
    const isAtDesiredWorkspace = await this.switchToWorkspace(uri, prefill);
    if (uri && isAtDesiredWorkspace) await this.offerPreviousDocuments(uri);
    return { isAtDesiredWorkspace };
  }

  /** The first half of `setActiveWorkspace`, for those who can't wait for the answer about earlier tabs. */
  switchToWorkspace(uri: RootClusterUri | undefined, prefill?: ClusterConnectPrefill): Promise<boolean> {
    return this.workspaceSwitch.switchTo(uri, prefill);
  }

  offerPreviousDocuments(uri: RootClusterUri): Promise<void> {
    return this.workspaceSwitch.offerPreviousDocuments(uri);
  }

  /** Shows the workspace as it is. Whoever isn't sure that its cluster is connected takes `setActiveWorkspace`. */
  activate(uri: RootClusterUri | undefined): void {
    this.setState((draft) => {
      draft.rootClusterUri = uri;
    });
  }

  addWorkspace({ uri, proxyHost }: { uri: RootClusterUri; proxyHost: string }): void {
    if (this.getWorkspace(uri)) {
      this.updateWorkspaceProxyHost({ uri, proxyHost });
      return;
    }
    this.replaceWorkspace(uri, getWorkspaceDefaultState(uri, this.state.workspaces, { proxyHost }));
  }

  updateWorkspaceProxyHost({ uri, proxyHost }: { uri: RootClusterUri; proxyHost: string }): void {
    const workspace = this.getWorkspace(uri);
    if (!workspace || !proxyHost || workspace.proxyHost === proxyHost) return;
    this.changeWorkspace(uri, (draft) => {
      draft.proxyHost = proxyHost;
    });
  }

  removeWorkspace(uri: RootClusterUri): void {
    this.forgetRestored(uri);
    this.setState(({ workspaces }) => {
      workspaces.delete(uri);
    });
  }

  /** Leaves a fresh workspace with the same address and colour. */
  clearWorkspace(uri: RootClusterUri): void {
    this.forgetRestored(uri);
    const others = new Map(this.state.workspaces);
    others.delete(uri);
    this.replaceWorkspace(uri, getClearedWorkspaceState(uri, others, this.getWorkspace(uri)));
  }

  setWorkspaceLocalClusterUri(uri: RootClusterUri, localClusterUri: ClusterUri): void {
    this.changeWorkspace(uri, (workspace) => {
      workspace.localClusterUri = localClusterUri;
    });
  }

  changeWorkspaceColor(uri: RootClusterUri, color: WorkspaceColor): void {
    this.changeWorkspace(uri, (workspace) => {
      workspace.color = color;
    });
  }

  setNodeshareAutoStart(uri: RootClusterUri, autoStart: boolean): void {
    this.changeWorkspace(uri, (workspace) => {
      workspace.nodeshare = { autoStart };
    });
  }

  getNodeshareAutoStart(uri: RootClusterUri): boolean | undefined {
    return this.getWorkspace(uri)?.nodeshare?.autoStart;
  }

  removeNodeshareState(uri: RootClusterUri): void {
    this.changeWorkspace(uri, (workspace) => {
      delete workspace.nodeshare;
    });
  }

  setUnifiedResourcePreferences(uri: RootClusterUri, preferences: UnifiedResourcePreferences): void {
    this.changeWorkspace(uri, (workspace) => {
      workspace.unifiedResourcePreferences = preferences;
    });
  }

  getUnifiedResourcePreferences(uri: RootClusterUri): UnifiedResourcePreferences {
    return this.getWorkspace(uri)?.unifiedResourcePreferences ?? getDefaultUnifiedResourcePreferences();
  }

  getActiveWorkspaceDocumentService(): DocumentsService | undefined {
    const uri = this.getRootClusterUri();
    return uri && this.getWorkspaceDocumentService(uri);
  }

  getWorkspaceDocumentService(uri: RootClusterUri): DocumentsService {
    return getOrMake(
      this.documentsServicesCache,
      uri,
      () =>
        new DocumentsService(
          () => this.ensureWorkspace(uri),
          (change) => this.changeWorkspace(uri, change),
        ),
    );
  }

  getActiveWorkspaceAccessRequestsService(): AccessRequestsService | undefined {
    const uri = this.getRootClusterUri();
    return uri && this.getWorkspaceAccessRequestsService(uri);
  }

  getWorkspaceAccessRequestsService(uri: RootClusterUri): AccessRequestsService {
    return getOrMake(
      this.accessRequestsServicesCache,
      uri,
      () =>
        new AccessRequestsService(
          this.modalsService,
          () => this.ensureWorkspace(uri).accessRequests,
          (change) => this.changeWorkspace(uri, ({ accessRequests }) => change(accessRequests)),
        ),
    );
  }

  getRestoredState(): RestoredState | undefined {
    return this.restoredState;
  }

  /**
   * Builds the workspaces of the last run and of clusters that have come since. Their tabs are only offered, when the
   * user gets there. Until this has run, nothing is stored, so that nothing stored is lost.
   */
  restorePersistedState(): void {
    const stored = this.statePersistenceService.getWorkspacesState();
    const workspaces = restorePersistedWorkspaces(stored);
    this.restoredState = { rootClusterUri: stored.rootClusterUri, workspaces };

    const clusterUris = this.clustersService
      .getRootClusters()
      .map(({ uri }) => routing.ensureRootClusterUri(uri));
    const restored = new Map<RootClusterUri, Workspace>();
    for (const uri of new Set([...workspaces.keys(), ...clusterUris])) {
      const workspace = this.restoreWorkspace(uri, restored);
      if (workspace) restored.set(uri, workspace);
    }
    this.setState((draft) => {
      draft.workspaces = restored as Draft<typeof restored>;
    });
  }

  markAsInitialized(): void {
    this.setState((draft) => {
      draft.isInitialized = true;
    });
  }

  reopenPreviousDocuments(
    uri: RootClusterUri,
    { documents, location }: Pick<PersistedWorkspace, 'documents' | 'location'>,
  ): void {
    this.changeWorkspace(uri, (workspace) => {
      workspace.documents = documents.map(toReopenedDocument) as Draft<typeof documents>;
      workspace.location = getLocationToRestore(documents, location);
      workspace.hasDocumentsToReopen = false;
    });
  }

  discardPreviousDocuments(uri: RootClusterUri): void {
    this.changeWorkspace(uri, (workspace) => {
      workspace.hasDocumentsToReopen = false;
    });
  }

  persistState(): void {
    if (this.restoredState) this.statePersistenceService.saveWorkspacesState(toPersistedState(this.state));
  }

  private restoreWorkspace(
    uri: RootClusterUri,
    others: ReadonlyMap<RootClusterUri, Workspace>,
  ): Workspace | undefined {
    // A cluster can have been added, and used, before the others could be listed.
    const existing = this.getWorkspace(uri);
    if (existing) return existing;

    const cluster = this.clustersService.findCluster(uri);
    const stored = this.restoredState?.workspaces.get(uri);
    const proxyHost = cluster?.proxyHost || stored?.proxyHost;
    if (!proxyHost) return undefined;
    return cluster
      ? getWorkspaceDefaultState(uri, others, { ...stored, proxyHost })
      : getClearedWorkspaceState(uri, others, { ...stored, proxyHost });
  }

  private forgetRestored(uri: RootClusterUri): void {
    if (!this.restoredState) return;
    const workspaces = new Map(this.restoredState.workspaces);
    workspaces.delete(uri);
    this.restoredState = { ...this.restoredState, workspaces };
  }

  private ensureWorkspace(uri: RootClusterUri): Workspace {
    const workspace = this.getWorkspace(uri);
    if (!workspace) throw new Error(`The workspace for cluster ${uri} does not exist`);
    return workspace;
  }

  private replaceWorkspace(uri: RootClusterUri, workspace: Workspace): void {
    this.setState(({ workspaces }) => {
      workspaces.set(uri, workspace as Draft<Workspace>);
    });
  }

  private changeWorkspace(uri: RootClusterUri, change: (workspace: Draft<Workspace>) => void): void {
    this.ensureWorkspace(uri);
    this.setState(({ workspaces }) => {
      const workspace = workspaces.get(uri);
      if (workspace) change(workspace);
    });
  }
}

function getOrMake<Key, Value>(cache: Map<Key, Value>, key: Key, make: () => Value): Value {
  const value = cache.get(key) ?? make();
  cache.set(key, value);
  return value;
}
