import type { AutoUpdatesStatus } from '#common/appUpdate';

/** A cluster that could not be asked may not accept the version, so the user decides then. */
export function shouldAutoDownload(status: AutoUpdatesStatus): boolean {
  if (!status.enabled) return false;
  return status.source !== 'highest-compatible' || status.options.unreachableClusters.length === 0;
}
