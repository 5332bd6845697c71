import { Logger } from '#common/logger';
import { isRpcErrorReloginResolvable } from '#common/rpcError';
import { routing } from '#common/uri/routing';
import type { AppContext } from '../appContext';
import { askToLogIn } from '../dialogs/askToLogIn';
import type { ModalsService } from '../dialogs/modalsService';

const logger = new Logger('retryWithRelogin');

/** The one login that calls wait for, whichever cluster it is for. */
let pendingLogin: Promise<boolean> | undefined;

/**
 * Runs a call of the daemon. When it fails because the user's login has expired, asks for a new one and runs it once
 * more. Calls that fail together share the question. Wrap the call as tightly as possible, show what still fails, and
 * let the user try again.
 */
export async function retryWithRelogin<Result>(
  { workspacesService, modalsService }: AppContext,
  resourceUri: string,
  action: () => Promise<Result>,
): Promise<Result> {
  try {
    return await action();
  } catch (error) {
    if (!isRetryable(error)) throw error;
    logger.info('Activating relogin on error', error);
    // The user has gone elsewhere meanwhile, where the question would come out of nowhere.
    if (!workspacesService.doesResourceBelongToActiveWorkspace(resourceUri)) throw error;

    await logInAgain(modalsService, resourceUri);
    return await action();
  }
}

/** Asks for a new login, once for all who need it at the same time. False when the user gives up. */
export function logInAgain(modalsService: ModalsService, resourceUri: string): Promise<boolean> {
  const clusterUri = routing.ensureRootClusterUri(resourceUri);
  pendingLogin ??= askToLogIn(modalsService, { clusterUri }, undefined, { isUnexpected: true }).finally(
    () => {
      pendingLogin = undefined;
    },
  );
  return pendingLogin;
}

export function isRetryable(error: unknown): boolean {
  return isRpcErrorReloginResolvable(error);
}
