import type { DialogClusterConnect } from './dialog';
import type { ModalsService } from './modalsService';

/** Adds a cluster, when none is named, and logs in to it. False when the user gives up, or the signal fires. */
export function askToLogIn(
  modalsService: ModalsService,
  cluster: Pick<DialogClusterConnect, 'clusterUri' | 'prefill'>,
  signal?: AbortSignal,
  { isUnexpected = false } = {},
): Promise<boolean> {
  return new Promise((resolve) => {
    modalsService.openRegularDialog(
      {
        kind: 'cluster-connect',
        ...cluster,
        onSuccess: () => resolve(true),
        onCancel: () => resolve(false),
      },
      signal,
      { isUnexpected },
    );
  });
}
