import type { RootClusterUri } from '#common/uri/routing';
import type { LoginRequest } from '#gen/varnek/lib/orvane/v1/login_requests';
import type { AppContext } from '../appContext';

type LocalLogin = { clusterUri: RootClusterUri; username: string; password: string };

let runningPasswordChecks = 0;

/** Whether the user has just sent a password, and may be waiting for the question about the second factor. */
export function isPasswordBeingChecked(): boolean {
  return runningPasswordChecks > 0;
}

export async function loginLocal(
  context: AppContext,
  { clusterUri, username: user, password }: LocalLogin,
  abort: AbortSignal,
): Promise<void> {
  const params: LoginRequest['params'] = { oneofKind: 'local', local: { user, password, token: '' } };
  runningPasswordChecks++;
  try {
    await context.zeqd.login({ clusterUri, params }, { abort });
  } finally {
    runningPasswordChecks--;
  }
  await finishLogin(context, clusterUri, 'local');
}

export type SsoPrompt = 'no-prompt' | 'follow-browser-steps' | 'wait-for-sync';

type SsoLogin = { clusterUri: RootClusterUri; providerName: string; providerType: string };

/** The daemon opens the browser, and responds when the user has logged in there. */
export async function loginSso(
  context: AppContext,
  { clusterUri, providerName, providerType }: SsoLogin,
  abort: AbortSignal,
  setSsoPrompt: (prompt: SsoPrompt) => void,
): Promise<void> {
  const params: LoginRequest['params'] = { oneofKind: 'sso', sso: { providerName, providerType } };
  await context.zeqd.login({ clusterUri, params }, { abort });
  setSsoPrompt('wait-for-sync');
  void context.mainProcessClient.forceFocusWindow();
  await finishLogin(context, clusterUri, providerType);
}

/** Brings the interface up to date with a login that the daemon has completed. */
export async function finishLogin(
  { clustersService, usageService }: AppContext,
  clusterUri: RootClusterUri,
  connectorType: string,
): Promise<void> {
  await clustersService.syncAndWatchRootClusterWithErrorHandling(clusterUri);
  usageService.captureUserLogin(clusterUri, connectorType);
}
