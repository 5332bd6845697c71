import type { AppContext } from '../appContext';
import { getClusters } from '../clusters/clustersState';

/**
 * Tells each workspace who is logged in to its cluster. What somebody else has left there, now or in the last run, goes
 * then: it would be done in the wrong name.
 */
export function followUsers({ clustersService, workspacesService, connectionTracker }: AppContext): void {
  const follow = () => {
    for (const [uri, { userName: previous = '' }] of workspacesService.getWorkspaces()) {
      const { loggedInUser, profileStatusError } = clustersService.findCluster(uri) ?? {};
      const userName = loggedInUser?.name ?? '';
      // A profile that can't be read names nobody.
      if (userName === previous || (!userName && profileStatusError)) continue;
      if (previous) connectionTracker.removeItemsBelongingToRootCluster(uri);
      workspacesService.changeUser(uri, userName);
    }
  };
  follow();
  clustersService.subscribeWithSelector(getClusters, follow);
  workspacesService.subscribeWithSelector(({ workspaces }) => workspaces, follow);
}
