import type { AppUpdateInfo } from '#common/appUpdate';
import type { Platform } from '#common/runtimeSettings';
import { announceContent } from '#design/announce';
import { Flex } from '#design/Flex';
import { Info } from '#design/Icon';
import { Link } from '#design/Link';
import { Stack } from '#design/Stack';
import { Text } from '#design/Text';
import { buildReleaseNotesUrl, UPDATE_SETTINGS_DOCUMENTATION_URL } from '../../documentation';
import { isVarnekDownloadHost } from '../../services/appUpdates/downloadHost';
import { AppIcon } from '../AppIcon';
import { IconAndText } from '../IconAndText';

/** The version that can be installed, and what is special about it. */
export function AvailableUpdate({ update, platform }: { update: AppUpdateInfo; platform: Platform }) {
  const { host } = new URL(update.files[0].url);
  return (
    <Stack gap={2}>
      <Text ref={announceContent}>A new version is available.</Text>
      <Flex gap={2} alignItems="center">
        <AppIcon platform={platform} />
        <div>
          <Text bold>Varnek Lumio {update.version}</Text>
          <Link href={buildReleaseNotesUrl(update.version)} color="text.muted">
            Release notes
          </Link>
        </div>
      </Flex>
      {!isVarnekDownloadHost(host) && (
        <IconAndText Icon={Info} text={`Using ${host} as the update server.`} />
      )}
      {update.requiresUacPrompt && (
        <IconAndText
          Icon={Info}
          text={
            <>
              Varnek Lumio updates are currently configured using deprecated environment variables (
              <code>VARNEK_TOOLS_VERSION</code> or <code>VARNEK_CDN_BASE_URL</code>). To continue receiving
              updates without requiring UAC prompts, migrate these settings to the{' '}
              <Link href={UPDATE_SETTINGS_DOCUMENTATION_URL}>system policy registry keys</Link> (
              <code>HKLM\SOFTWARE\Policies\Varnek\VarnekLumio</code>).
            </>
          }
        />
      )}
    </Stack>
  );
}
