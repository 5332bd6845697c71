import type { CallHandlers } from '#src/bridge/node/mainProcessHandlers';

type AppUpdateCall = Extract<keyof CallHandlers, `${string}-app-update${string}`>;

const isNotAvailable = () => {
  throw new Error('Updates are not available in this version of Varnek Lumio.');
};

export function createAppUpdateCalls(): Pick<CallHandlers, AppUpdateCall> {
  return {
    // The login dialog asks for a check whenever it opens, and could not go on after a failure.
    'main-process-check-for-app-updates': () => {},
    'main-process-change-app-updates-managing-cluster': isNotAvailable,
    'main-process-download-app-update': isNotAvailable,
    'main-process-cancel-app-update-download': isNotAvailable,
    'main-process-quit-and-install-app-update': isNotAvailable,
  };
}
