import { getErrorMessage } from '#common/error';
import { isRpcError } from '#common/rpcError';
import { WindowsServiceStatus } from '#gen/varnek/lib/orvane/dore/v1/dore_service';
import type { DoreClient } from '#src/bridge/page/bridgeGlobals';

/** Whether DOre can run here at all; only a new installation of the application changes that. */
export type InstallTimeRequirements =
  { status: 'unknown' } | { status: 'success' } | { status: 'failed'; reason: MissingRequirement };

type MissingRequirement =
  | { kind: 'missing-windows-service' | 'windows-service-version-mismatch' }
  | { kind: 'error'; statusText: string };

export async function checkInstallTimeRequirements(dore: DoreClient): Promise<InstallTimeRequirements> {
  try {
    const { status } = (await dore.checkInstallTimeRequirements({})).response;
    if (status.oneofKind !== 'windowsServiceStatus') return { status: 'success' };
    switch (status.windowsServiceStatus) {
      case WindowsServiceStatus.DOES_NOT_EXIST:
        return { status: 'failed', reason: { kind: 'missing-windows-service' } };
      case WindowsServiceStatus.VERSION_MISMATCH:
        return { status: 'failed', reason: { kind: 'windows-service-version-mismatch' } };
      default:
        return { status: 'success' };
    }
  } catch (error) {
    // There is nothing to check on this platform.
    if (isRpcError(error, 'UNIMPLEMENTED')) return { status: 'success' };
    return { status: 'failed', reason: { kind: 'error', statusText: getErrorMessage(error) } };
  }
}
