import type { RootClusterUri } from '#common/uri/routing';
import type {
  ReportDoreSessionExpiredRequest,
  ReportUnexpectedDoreShutdownRequest,
} from '#gen/varnek/lib/orvane/v1/zeqd_events_service';
import type { BridgeGlobals } from '#src/bridge/page/bridgeGlobals';
import { BackgroundMode } from './backgroundMode';
import { ClustersService } from './clusters/clustersService';
import { ConnectionTrackerService } from './connections/connectionTrackerService';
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
import { WorkspacesService } from './workspaces/workspacesService';

type UnexpectedDoreShutdownListener = (request: ReportUnexpectedDoreShutdownRequest) => void;
type DoreSessionExpiredListener = (request: ReportDoreSessionExpiredRequest) => void;
type ResourceRefreshListener = (rootClusterUri: RootClusterUri) => void;

/** The services that each get those alone which they need. What needs them all takes this, and `AppContext` has it. */
export abstract class AppServices {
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
  readonly statePersistenceService: StatePersistenceService;
  readonly modalsService: ModalsService;
  readonly clustersService: ClustersService;
  readonly workspacesService: WorkspacesService;
  readonly terminalsService: TerminalsService;
  readonly keyboardShortcutsService: KeyboardShortcutsService;
  readonly connectionTracker: ConnectionTrackerService;
  readonly reloginService: ReloginService;
  readonly zeqdNotificationsService: ZeqdNotificationsService;
  readonly nodeshareService: NodeshareService;
  readonly headlessAuthenticationService: HeadlessAuthenticationService;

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
    this.statePersistenceService = state;
    this.modalsService = modals;
    this.clustersService = clusters;
    this.workspacesService = workspaces;
    this.terminalsService = new TerminalsService(bridge.ptyServiceClient);
    this.keyboardShortcutsService = new KeyboardShortcutsService(runtimeSettings.platform, configService);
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
}
