import type { AppUpdateInfo } from '#common/appUpdate';
import { Flex } from '#design/Flex';
import { Link } from '#design/Link';
import { Stack } from '#design/Stack';
import { Text } from '#design/Text';
import { buildReleaseNotesUrl, UPDATE_SETTINGS_DOCUMENTATION_URL } from '../../documentation';
import { getForeignDownloadHost } from '../../services/appUpdates/downloadHost';
import { AppIcon } from '../AppIcon';
import { Note } from '../Note';

/** The version that can be installed, and what is special about it. */
export function AvailableUpdate({ update }: { update: AppUpdateInfo }) {
  const downloadHost = getForeignDownloadHost(update);
  return (
    <Stack gap={2}>
      <Text>A new version is available.</Text>
      <Flex gap={2} alignItems="center">
        <AppIcon />
        <div>
          <Text bold>Varnek Lumio {update.version}</Text>
          <Link href={buildReleaseNotesUrl(update.version)} color="text.muted">
            Release notes
          </Link>
        </div>
      </Flex>
      {downloadHost && <Note>Using {downloadHost} as the update server.</Note>}
      {update.requiresUacPrompt && (
        <Note>
          Varnek Lumio updates are currently configured using deprecated environment variables (
          <code>VARNEK_TOOLS_VERSION</code> or <code>VARNEK_CDN_BASE_URL</code>). To continue receiving
          updates without requiring UAC prompts, migrate these settings to the{' '}
          <Link href={UPDATE_SETTINGS_DOCUMENTATION_URL}>system policy registry keys</Link> (
          <code>HKLM\SOFTWARE\Policies\Varnek\VarnekLumio</code>).
        </Note>
      )}
    </Stack>
  );
}
