import { randomBytes } from 'node:crypto';
import path from 'node:path';
import type { ConfigService } from '#common/config/configService';
import type { Logger } from '#common/logger';
import type { RuntimeSettings } from '#common/runtimeSettings';
import { staticConfig } from '#common/staticConfig';
import type { ITerminalServiceClient } from '#gen/varnek/lib/orvane/v1/terminal_service.client';
import { PAGE_SECRET_NAME } from '#src/bridge/link/pageSecret';
import type { Bridge } from '#src/bridge/node/bridge';
import type { BridgeOptions } from '#src/bridge/node/bridgeSession';
import { type PageServer, startPageServer } from '#src/bridge/node/pageServer';
import type { FileStorages } from '#src/services/fileStorage/fileStorages';
import { createGrpcCredentials } from '#src/services/grpcCredentials/bridge';
import { createFileLoggerService } from '#src/services/logger/fileLoggerService';
import { settleAll } from '#src/services/settleAll';
import { openExternal, openPath } from '#src/shell/openExternal';
import { ChildProcesses } from './childProcesses/childProcesses';
import { ClusterLifecycleManager } from './clusterLifecycleManager/clusterLifecycleManager';
import { ClusterStore } from './clusterStore/clusterStore';
import { createMessageHandlers } from './messageHandlers';
import { createAppFilesHandler } from './navigation/appFiles';
import { registerNavigationHandlers } from './navigation/navigationGuard';
import { watchProfiles } from './profileWatcher/profileWatcher';
import { createAppMenu } from './windowsManager/appMenu';
import type { WindowsManager } from './windowsManager/windowsManager';

const DOCUMENTATION_URL = 'https://docs.varnek.example/lumio';

/** The port on which the page was served last. */
const PAGE_PORT_KEY = 'pagePort';

export type MainProcessOptions = {
  settings: RuntimeSettings;
  logger: Logger;
  configService: ConfigService;
  fileStorages: FileStorages;
  windowsManager: WindowsManager;
  bridge: Bridge;
  /** Holds the built programs and, in `ui`, the page. */
  programsDir: string;
};

/**
 * Owns the child processes and everything that works with them. Creating it starts them and waits for nothing:
 * whoever needs the daemon waits for its clients.
 */
export class MainProcess {
  private readonly childProcesses: ChildProcesses;
  private readonly clusterStore: ClusterStore;
  private readonly clusterLifecycleManager: ClusterLifecycleManager;
  private readonly disposeAbortController = new AbortController();
  private readonly bridgeOptions: BridgeOptions;
  private pageServer: PageServer | undefined;

  constructor(private readonly options: MainProcessOptions) {
    const { settings, logger, configService, windowsManager, bridge, programsDir } = options;
    this.setAppMenu();
    this.childProcesses = new ChildProcesses({
      settings,
      configService,
      sharedProcessPath: path.join(programsDir, 'sharedProcess.js'),
    });

    this.clusterStore = new ClusterStore(this.getZeqdClient, windowsManager);
    this.clusterLifecycleManager = new ClusterLifecycleManager({
      clusterStore: this.clusterStore,
      getZeqdClient: this.getZeqdClient,
      appUpdater: { maybeRemoveManagingCluster: async () => {} },
      profileWatcher: watchProfiles({
        zeqDirectory: configService.get('zeqHome').value,
        zeqClient: {
          listRootClusters: async () => {
            const zeqd = await this.getZeqdClient();
            return (await zeqd.listRootClusters({})).response.clusters;
          },
        },
        clusterStore: this.clusterStore,
        signal: this.disposeAbortController.signal,
      }),
      push: bridge.push,
    });
    registerNavigationHandlers(windowsManager.getWindow(), () => this.clusterStore.getRootClusters(), logger);
    this.bridgeOptions = this.createBridgeOptions();
  }

  /** Serves the page and opens the window on it. */
  async openWindow(): Promise<void> {
    const { windowsManager, bridge, programsDir, fileStorages } = this.options;
    const { appStateFileStorage } = fileStorages;
    const secret = randomBytes(32).toString('hex');
    this.pageServer = await startPageServer({
      preferredPort: appStateFileStorage.get(PAGE_PORT_KEY) as number | undefined,
      secret,
      answerRequest: createAppFilesHandler({
        directory: path.join(programsDir, 'ui'),
        allowedConnection: new URL(staticConfig.feedbackAddress).origin,
      }),
      onPageConnected: (socket) => {
        windowsManager.readiness.restart();
        bridge.connectPage(socket, this.bridgeOptions);
      },
    });
    appStateFileStorage.put(PAGE_PORT_KEY, this.pageServer.port);
    await windowsManager.createWindow({
      url: `${this.pageServer.origin}/`,
      globals: { [PAGE_SECRET_NAME]: secret },
    });
  }

  /** Stops everything that was started; waits for all of it, also when a part of it fails. */
  async dispose(): Promise<void> {
    this.disposeAbortController.abort();
    this.options.windowsManager.dispose();
    await settleAll([this.options.bridge.endSession(), this.childProcesses.dispose()]);
    this.pageServer?.close();
  }

  private readonly getZeqdClient = async (): Promise<ITerminalServiceClient> =>
    (await this.childProcesses.zeqdClients).terminalService;

  private createBridgeOptions(): BridgeOptions {
    const { settings, configService, fileStorages, windowsManager, bridge } = this.options;
    const credentials = createGrpcCredentials(settings);
    // Each page that connects meets the failure; until then nobody waits for it.
    credentials.catch(() => {});
    return {
      settings,
      configService,
      credentials,
      loggerService: createFileLoggerService({ dev: settings.dev, dir: settings.logsDir, name: 'renderer' }),
      getChildProcessAddresses: () => this.childProcesses.resolvedChildProcessAddresses,
      handlers: createMessageHandlers({
        settings,
        configService,
        ...fileStorages,
        windowsManager,
        clusterStore: this.clusterStore,
        clusterLifecycleManager: this.clusterLifecycleManager,
        childProcessAddresses: this.childProcesses.resolvedChildProcessAddresses,
        getZeqdClient: this.getZeqdClient,
        push: bridge.push,
      }),
    };
  }

  private setAppMenu(): void {
    const { settings, logger, windowsManager, bridge } = this.options;
    const window = windowsManager.getWindow();
    const report = (error: unknown) => logger.error(error);
    window.setApplicationMenu(
      createAppMenu(settings, window.app.name, {
        checkForUpdates: () => bridge.push('renderer-open-app-update-dialog', undefined),
        openDocumentation: () => void openExternal(DOCUMENTATION_URL).catch(report),
        openLogsDirectory: () => void openPath(settings.logsDir).catch(report),
      }),
    );
  }
}
