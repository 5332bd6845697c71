import { Info } from '#design/Alert';
import { Link } from '#design/Link';
import { buildDownloadUrl } from '../../documentation';
import { useAppContext } from '../../hooks/useAppContext';

type Props = { appVersion: string; proxyVersion: string };

export function UpgradeAgentSuggestion({ appVersion, proxyVersion }: Props) {
  const { platform } = useAppContext().mainProcessClient.getRuntimeSettings();
  return (
    <Info mb={0}>
      The agent is running version {appVersion} of Varnek. Consider upgrading it to version {proxyVersion} by
      updating Varnek Lumio. Visit <Link href={buildDownloadUrl(platform)}>the downloads page</Link>.
    </Info>
  );
}
