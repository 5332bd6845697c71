import { Danger } from '#design/Alert';
import { ButtonPrimary } from '#design/Button';
import { Link } from '#design/Link';
import { P } from '#design/Text';
import { buildDownloadUrl, COMPATIBILITY_DOCUMENTATION_URL } from '../documentation';
import { useAppContext } from '../hooks/useAppContext';
import { getMajorVersion } from '../services/nodeshare/agentCompatibility';
import { openInBrowser } from '../services/openInBrowser';
import { useVersions } from './useAgentFacts';

/** Explains what has to change before the agent works with the cluster. */
export function CompatibilityError({ hideAlert = false }: { hideAlert?: boolean }) {
  const { proxyVersion, appVersion } = useVersions();
  const { platform } = useAppContext().mainProcessClient.getRuntimeSettings();
  return (
    <>
      {!hideAlert && <Danger mb={0}>The agent version is not compatible with the cluster version</Danger>}
      <P>
        The cluster is on version {proxyVersion} while Varnek Lumio is on version {appVersion}. Per our{' '}
        <Link href={COMPATIBILITY_DOCUMENTATION_URL}>compatibility promise</Link>
        {explain(getMajorVersion(appVersion), getMajorVersion(proxyVersion))}
      </P>
      <ButtonPrimary alignSelf="center" onClick={() => openInBrowser(buildDownloadUrl(platform))}>
        Visit the downloads page
      </ButtonPrimary>
    </>
  );
}

function explain(app: number, cluster: number): string {
  if (app > cluster) {
    return `, clusters don't support clients that are on a newer major version. To use Nodeshare, downgrade the app to version ${cluster}.x.x or upgrade the cluster to version ${app}.x.x.`;
  }
  if (app < cluster) {
    return `, clusters don't support clients that are more than one major version behind. To use Nodeshare, upgrade the app to ${cluster}.x.x.`;
  }
  return '';
}
