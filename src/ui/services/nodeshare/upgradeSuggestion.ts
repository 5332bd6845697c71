import gt from 'semver/functions/gt';
import valid from 'semver/functions/valid';
import { type AppVersion, checkAgentCompatibility } from './agentCompatibility';

/** The agent works, but the cluster is ahead of it. */
export function shouldShowAgentUpgradeSuggestion(proxyVersion: string, app: AppVersion): boolean {
  return (
    !app.isLocalBuild &&
    checkAgentCompatibility(proxyVersion, app) === 'compatible' &&
    valid(proxyVersion) !== null &&
    gt(proxyVersion, app.appVersion)
  );
}
