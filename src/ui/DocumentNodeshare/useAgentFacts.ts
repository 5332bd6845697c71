import { useAppContext } from '../hooks/useAppContext';
import { useClusterField } from '../hooks/useCluster';
import { useWorkspaceLoggedInUser } from '../hooks/useLoggedInUser';
import { useWorkspaceContext } from '../hooks/useWorkspaceContext';

/** Who shares which computer with which cluster. */
export function useAgentProperties() {
  const { username: systemUsername, hostname } = useAppContext().mainProcessClient.getRuntimeSettings();
  const clusterName = useClusterField(useWorkspaceContext().rootClusterUri, 'name') ?? '';
  const user = useWorkspaceLoggedInUser();
  return { systemUsername, hostname, clusterName, roleName: user?.name ? getRoleNameForUser(user.name) : '' };
}

/** The role that lets its holders log in to the computers that the user shares. */
export function getRoleNameForUser(username: string): string {
  return `nodeshare-${username}`;
}

export function useVersions() {
  const { appVersion, isLocalBuild } = useAppContext().mainProcessClient.getRuntimeSettings();
  const proxyVersion = useClusterField(useWorkspaceContext().rootClusterUri, 'proxyVersion') ?? '';
  return { proxyVersion, appVersion, isLocalBuild };
}
