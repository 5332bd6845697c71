import type { ProfileWatcherErrorReport } from '#common/clusterEvents';
import { getErrorMessage } from '#common/error';
import type { RootClusterUri } from '#common/uri/routing';
import type {
  ReportDoreSessionExpiredRequest,
  ReportUnexpectedDoreShutdownRequest,
} from '#gen/varnek/lib/orvane/v1/zeqd_events_service';
import type { BridgeGlobals } from '#src/bridge/page/bridgeGlobals';
import { BackgroundMode } from './backgroundMode';
import { createClusterLifecycleHandler } from './clusterLifecycle';
import { ClustersService } from './clusters/clustersService';
import { CommandLauncher } from './commandLauncher';
import { ConnectionTrackerService } from './connections/connectionTrackerService';
import { createZeqdEventsContextBridgeService } from './daemon/answerZeqdEvents';
import { HeadlessAuthenticationService } from './daemon/headlessAuthenticationService';
import { ReloginService } from './daemon/reloginService';
import { ZeqdNotificationsService } from './daemon/zeqdNotificationsService';
import { ModalsService } from './dialogs/modalsService';
import { KeyboardShortcutsService } from './keyboardShortcuts/keyboardShortcutsService';
import { NodeshareService } from './nodeshare/nodeshareService';
import { NotificationsService } from './notifications/notificationsService';
import { ResourcesService } from './resources/resourcesService';
import { StatePersistenceService } from './state/statePersistenceService';
import { FileTransferService } from './terminals/fileTransferService';
import { TerminalsService } from './terminals/terminalsService';
import { UsageService } from './usage/usageService';
import { UserPreferencesService } from './userPreferences/userPreferencesService';
import { WorkspacesService } from './workspaces/workspacesService';

type UnexpectedDoreShutdownListener = (request: ReportUnexpectedDoreShutdownRequest) => void;
type DoreSessionExpiredListener = (request: ReportDoreSessionExpiredRequest) => void;
type ResourceRefreshListener = (rootClusterUri: RootClusterUri) => void;

/** The one registry of the interface's services, made once for each page. A service gets those that were made before. */
export class AppContext {
  readonly zeqd: BridgeGlobals['zeqClient'];
  readonly dore: BridgeGlobals['doreClient'];
  readonly mainProcessClient: BridgeGlobals['mainProcessClient'];
  readonly getPathForFile: BridgeGlobals['getPathForFile'];
  readonly configService: BridgeGlobals['mainProcessClient']['configService'];
  readonly backgroundMode: BackgroundMode;
  readonly notificationsService: NotificationsService;
  readonly usageService: UsageService;
  readonly fileTransferService: FileTransferService;
  readonly resourcesService: ResourcesService;
  readonly userPreferencesService: UserPreferencesService;
  readonly statePersistenceService: StatePersistenceService;
  readonly modalsService: ModalsService;
  readonly clustersService: ClustersService;
  readonly workspacesService: WorkspacesService;
  readonly terminalsService: TerminalsService;
  readonly keyboardShortcutsService: KeyboardShortcutsService;
  readonly commandLauncher: CommandLauncher;
  readonly connectionTracker: ConnectionTrackerService;
  readonly reloginService: ReloginService;
  readonly zeqdNotificationsService: ZeqdNotificationsService;
  readonly nodeshareService: NodeshareService;
  readonly headlessAuthenticationService: HeadlessAuthenticationService;

  /** Settles when the root clusters have been listed and the workspaces of the last run are back. */
  readonly workspacesRestored: Promise<void>;

  private readonly setupZeqdEvents: BridgeGlobals['setupZeqdEventContextBridgeService'];

  /** Views that act on these set them while they are there. */
  unexpectedDoreShutdownListener?: UnexpectedDoreShutdownListener;
  doreSessionExpiredListener?: DoreSessionExpiredListener;
  resourceRefreshListener?: ResourceRefreshListener;

  constructor(bridge: BridgeGlobals) {
    const { zeqClient: zeqd, mainProcessClient } = bridge;
    const { configService } = mainProcessClient;
    const runtimeSettings = mainProcessClient.getRuntimeSettings();
    this.zeqd = zeqd;
    this.dore = bridge.doreClient;
    this.mainProcessClient = mainProcessClient;
    this.getPathForFile = bridge.getPathForFile;
    this.configService = configService;
    this.setupZeqdEvents = bridge.setupZeqdEventContextBridgeService;

    this.backgroundMode = new BackgroundMode(mainProcessClient);
    const notifications = new NotificationsService();
    const findCluster = (uri: string) => this.clustersService.findCluster(uri);
    const usage = new UsageService(zeqd, configService, notifications, findCluster, runtimeSettings);
    const state = new StatePersistenceService(mainProcessClient.fileStorage);
    const modals = new ModalsService();
    const clusters = new ClustersService(zeqd, mainProcessClient, notifications, usage);
    const workspaces = new WorkspacesService(modals, clusters, notifications, state);
    this.notificationsService = notifications;
    this.usageService = usage;
    this.fileTransferService = new FileTransferService(zeqd, usage);
    this.resourcesService = new ResourcesService(zeqd);
    this.userPreferencesService = new UserPreferencesService(this);
    this.statePersistenceService = state;
    this.modalsService = modals;
    this.clustersService = clusters;
    this.workspacesService = workspaces;
    this.terminalsService = new TerminalsService(bridge.ptyServiceClient);
    this.keyboardShortcutsService = new KeyboardShortcutsService(runtimeSettings.platform, configService);
    this.commandLauncher = new CommandLauncher(this);
    this.connectionTracker = new ConnectionTrackerService(state, workspaces, clusters);
    this.reloginService = new ReloginService(mainProcessClient, modals, clusters);
    this.zeqdNotificationsService = new ZeqdNotificationsService(notifications, clusters);
    this.nodeshareService = new NodeshareService(mainProcessClient, zeqd);
    this.headlessAuthenticationService = new HeadlessAuthenticationService(
      mainProcessClient,
      modals,
      zeqd,
      configService,
    );

    // Without the list, all workspaces would be taken for those of lost clusters.
    this.workspacesRestored = clusters.rootClustersListed.then(() => {
      workspaces.restorePersistedState();
      workspaces.markAsInitialized();
    });
    mainProcessClient.registerClusterLifecycleHandler(createClusterLifecycleHandler(this));
    this.subscribeToProfileWatcherErrors();
  }

  /** Settles when the interface can be shown. */
  async pullInitialState(): Promise<void> {
    this.setupZeqdEvents(createZeqdEventsContextBridgeService(this));
    const { clustersService } = this;
    void clustersService.syncGatewaysAndCatchErrors();
    await clustersService.syncRootClustersAndCatchErrors();
    // When that has failed, "Retry" can still bring them.
    if (clustersService.areRootClustersListed) await this.workspacesRestored;
  }

  addUnexpectedDoreShutdownListener(listener: UnexpectedDoreShutdownListener): () => void {
    this.unexpectedDoreShutdownListener = listener;
    return () => {
      this.unexpectedDoreShutdownListener = undefined;
    };
  }

  addDoreSessionExpiredListener(listener: DoreSessionExpiredListener): () => void {
    this.doreSessionExpiredListener = listener;
    return () => {
      this.doreSessionExpiredListener = undefined;
    };
  }

  /** Called with the root cluster whose resources the user may see differently now. */
  addResourceRefreshListener(listener: ResourceRefreshListener): () => void {
    this.resourceRefreshListener = listener;
    return () => {
      this.resourceRefreshListener = undefined;
    };
  }

  private subscribeToProfileWatcherErrors(): void {
    const { notificationsService } = this;
    let lastId = '';
    this.mainProcessClient.subscribeToProfileWatcherErrors(({ reason, error }) => {
      notificationsService.removeNotification(lastId);
      lastId = notificationsService.notifyError({
        title: profileWatcherErrorTitles[reason],
        description: getErrorMessage(error),
      });
    });
  }
}

const profileWatcherErrorTitles: Record<ProfileWatcherErrorReport['reason'], string> = {
  'processing-error':
    'Failed to process the detected profile update. Changes made through zeq may not be reflected in the app.',
  exited: "Stopped monitoring profiles. Changes made through zeq won't be reflected in the app.",
};
