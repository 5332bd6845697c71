import { getOwnerNow } from '#common/owner';
import type { AppContext } from '../appContext';
import { getClusters } from '../clusters/clustersState';

/**
 * Notes in each workspace whose it is. What somebody else has left there, now or in the last run, goes then: it would be
 * done in the wrong name.
 */
export function followUsers(context: AppContext): void {
  const { clustersService, workspacesService, connectionTracker, configService } = context;
  const zeqHomeNow = configService.get('zeqHome').value;
  const follow = () => {
    for (const [uri, { userName = '', zeqHome = '' }] of workspacesService.getWorkspaces()) {
      const owner = getOwnerNow({ userName, zeqHome }, clustersService.findCluster(uri), zeqHomeNow);
      if (owner.userName === userName && owner.zeqHome === zeqHome) continue;
      if (userName && owner.userName !== userName) connectionTracker.removeItemsBelongingToRootCluster(uri);
      workspacesService.changeOwner(uri, owner);
    }
  };
  follow();
  clustersService.subscribeWithSelector(getClusters, follow);
  workspacesService.subscribeWithSelector(({ workspaces }) => workspaces, follow);
}
