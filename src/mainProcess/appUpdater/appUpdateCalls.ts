import type { CallHandlers } from '#src/bridge/node/mainProcessHandlers';
import type { AppUpdater } from './appUpdater';

type AppUpdateCall = Extract<keyof CallHandlers, `${string}-app-update${string}`>;

/** Without an updater, these calls do nothing instead of failing, as the login dialog always requests a check. */
export function createAppUpdateCalls(updater: AppUpdater | undefined): Pick<CallHandlers, AppUpdateCall> {
  return {
    'main-process-check-for-app-updates': () => updater?.checkForUpdates(),
    'main-process-change-app-updates-managing-cluster': ({ clusterUri }) =>
      updater?.changeManagingCluster(clusterUri),
    'main-process-download-app-update': () => updater?.download(),
    'main-process-cancel-app-update-download': async () => (await updater?.cancelDownload()) ?? false,
    'main-process-quit-and-install-app-update': () => updater?.quitAndInstall(),
  };
}
