import { writeFile } from 'node:fs/promises';
import path from 'node:path';
import { Logger } from '#common/logger';
import type { RuntimeSettings } from '#common/runtimeSettings';
import type { ITerminalServiceClient } from '#gen/varnek/lib/orvane/v1/terminal_service.client';
import type { ChildProcessAddresses, Pushes } from '#src/bridge/link/messages';
import type { MainProcessHandlers } from '#src/bridge/node/mainProcessHandlers';
import type { StoredConfigService } from '#src/services/config/configService';
import { createPageConfigService } from '#src/services/config/pageConfigService';
import type { FileStorage } from '#src/services/fileStorage/fileStorage';
import { createPageFileStorage } from '#src/services/fileStorage/pageFileStorage';
import { openPath } from '#src/shell/openExternal';
import { createAppUpdateCalls } from './appUpdater/appUpdateCalls';
import type { AppUpdater } from './appUpdater/appUpdater';
import type { ClusterLifecycleManager } from './clusterLifecycleManager/clusterLifecycleManager';
import type { ClusterStore } from './clusterStore/clusterStore';
import { createDesktopSessionCalls } from './desktopSessions/desktopSessionCalls';
import type { LoginGuard } from './loginGuard/loginGuard';
import type { OpenTrustedLink } from './navigation/openTrustedLink';
import type { AgentRunner } from './nodeshare/agentRunner';
import { createNodeshareCalls } from './nodeshare/nodeshareCalls';
import { openTabContextMenu } from './windowsManager/tabContextMenu';
import type { WindowsManager } from './windowsManager/windowsManager';
import { removeZeqSymlinkMacOs, symlinkZeqMacOs } from './zeqSymlink';

type MessageHandlersOptions = {
  settings: RuntimeSettings;
  configService: StoredConfigService;
  configFileStorage: FileStorage;
  appStateFileStorage: FileStorage;
  windowsManager: WindowsManager;
  appUpdater: AppUpdater | undefined;
  clusterStore: ClusterStore;
  clusterLifecycleManager: ClusterLifecycleManager;
  agentRunner: AgentRunner;
  sharingGuard: LoginGuard;
  getDownloadAddress(): Promise<string>;
  childProcessAddresses: Promise<ChildProcessAddresses>;
  getZeqdClient(): Promise<ITerminalServiceClient>;
  openTrustedLink: OpenTrustedLink;
  push<Name extends keyof Pushes>(name: Name, args: Pushes[Name]): void;
};

/** What the main process does on each message of the interface. */
export function createMessageHandlers(options: MessageHandlersOptions): MainProcessHandlers {
  const { settings, configService, appStateFileStorage, windowsManager, push } = options;
  const { clusterStore, clusterLifecycleManager } = options;
  const logger = new Logger('Main');
  const window = windowsManager.getWindow();
  const { nativeTheme } = window.app;
  const pageConfigService = createPageConfigService(configService);
  const pageFileStorage = createPageFileStorage(appStateFileStorage);

  return {
    calls: {
      'main-process-get-resolved-child-process-addresses': () => options.childProcessAddresses,
      'main-process-show-file-save-dialog': async (remotePath) => {
        const filePath = await window.showSaveDialog({ defaultPath: path.posix.basename(remotePath) });
        return { canceled: filePath === undefined, filePath };
      },
      'main-process-save-text-to-file': async ({ text, defaultBasename }) => {
        const filePath = await window.showSaveDialog({ defaultPath: path.basename(defaultBasename) });
        if (filePath === undefined) return { canceled: true };
        try {
          await writeFile(filePath, text);
        } catch (error) {
          logger.error(`Could not save text to "${filePath}"`, error);
          throw error;
        }
        return { canceled: false };
      },
      'main-process-force-focus-window': (wait) => windowsManager.forceFocusWindow(wait),
      'main-process-symlink-zeq-macos': () => symlinkZeqMacOs(settings.zeqd.binaryPath, logger),
      'main-process-remove-zeq-symlink-macos': () => removeZeqSymlinkMacOs(logger),
      'main-process-open-config-file': async () => {
        const filePath = options.configFileStorage.getFilePath();
        await openPath(filePath);
        return filePath;
      },
      'main-process-open-logs-directory': () => openPath(settings.logsDir),
      'main-process-open-in-browser': (url) => options.openTrustedLink(url),
      'main-process-get-path-for-file': (globalName) => window.getPathForFile(globalName),
      'main-process-add-cluster': (proxyAddress) => clusterLifecycleManager.addCluster(proxyAddress),
      'main-process-sync-root-clusters': () =>
        clusterLifecycleManager.syncRootClustersAndStartProfileWatcher(),
      'main-process-sync-cluster': ({ clusterUri }) => clusterLifecycleManager.syncCluster(clusterUri),
      'main-process-logout': ({ clusterUri }) => clusterLifecycleManager.logoutCluster(clusterUri),
      'main-process-forget-cluster': ({ clusterUri }) => clusterLifecycleManager.forgetCluster(clusterUri),
      TabContextMenuEventChannel: ({ capabilities }) =>
        openTabContextMenu(
          {
            window,
            configService,
            availableShells: settings.availableShells,
            onConfigChanged: () => push('mirror-update', { config: configService.getAll() }),
          },
          capabilities,
        ),
      'file-storage-write': () => pageFileStorage.write(),
      ...createDesktopSessionCalls(window, options.getZeqdClient),
      ...createNodeshareCalls({ ...options, window }),
      ...createAppUpdateCalls(options.appUpdater),
    },

    notices: {
      'windows-manager-signal-user-interface-readiness': (args) => windowsManager.readiness.signal(args),
      TerminalContextMenuEventChannel: () =>
        void window.popupMenu([
          { type: 'role', role: 'copy', accelerator: configService.get('keymap.terminalCopy').value },
          { type: 'role', role: 'paste', accelerator: configService.get('keymap.terminalPaste').value },
        ]),
      'config-service-set': ({ path: key, value }) => pageConfigService.set(key, value),
      'file-storage-put': ({ key, json }) => pageFileStorage.put(key, JSON.parse(json)),
      'file-storage-replace': () => pageFileStorage.replace(),
    },

    streams: {
      'main-process-init-cluster-store-subscription': (sender) => clusterStore.registerSender(sender),
      'main-process-register-cluster-lifecycle-handler': (sender) =>
        clusterLifecycleManager.setRendererEventHandler(sender),
    },

    readMirror: () => ({
      runtimeSettings: settings,
      shouldUseDarkColors: nativeTheme.shouldUseDarkColors,
      supportsAppUpdates: options.appUpdater !== undefined,
      runId: windowsManager.runId,
      isFirstPage: !windowsManager.readiness.hasBeenReady,
      config: configService.getAll(),
      configError: configService.getConfigError(),
      appState: appStateFileStorage.get(),
      appStateFile: {
        path: appStateFileStorage.getFilePath(),
        name: appStateFileStorage.getFileName(),
        loadingError: appStateFileStorage.getFileLoadingError(),
      },
    }),
  };
}
