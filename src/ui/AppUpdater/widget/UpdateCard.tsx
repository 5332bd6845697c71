import type { AppUpdateEvent, AppUpdateInfo } from '#common/appUpdate';
import { Box } from '#design/Box';
import { ButtonPrimary, ButtonSecondary } from '#design/Button';
import { Flex } from '#design/Flex';
import { Stack } from '#design/Stack';
import { styledWith } from '#design/styleProps';
import { P3, Text } from '#design/Text';
import { theme } from '#design/theme';
import type { MainProcessClient } from '#src/bridge/page/mainProcessClient';
import { useAppContext } from '../../hooks/useAppContext';
import { getForeignDownloadHost } from '../../services/appUpdates/downloadHost';
import { formatMB } from '../../services/appUpdates/formatMB';
import { AppIcon } from '../AppIcon';
import { Note } from '../Note';

type UpdateEvent = Exclude<AppUpdateEvent, { kind: 'checking-for-update' | 'update-not-available' }>;

const Frame = styledWith(Stack)({
  gap: theme.space[2],
  alignItems: 'stretch',
  marginBottom: theme.space[4],
  padding: `12px ${theme.space[3]}px`,
  border: `1px solid ${theme.colors.spotBackground[2]}`,
  borderRadius: theme.radii[3],
});

interface UpdateCardProps {
  event: UpdateEvent;
  update: AppUpdateInfo;
  onMore(): void;
}

/** A version that can be installed, how far it is, and the next step. */
export function UpdateCard({ event, update, onMore }: UpdateCardProps) {
  const { mainProcessClient } = useAppContext();
  const { description, button } = makeUpdaterContent(event, mainProcessClient);
  const status = event.autoUpdatesStatus;
  const unreachableClusters =
    status?.enabled && status.source === 'highest-compatible' ? status.options.unreachableClusters : [];
  const downloadHost = event.kind === 'installing' ? undefined : getForeignDownloadHost(update);
  return (
    <Frame>
      <Flex gap={2} alignItems="center" flexWrap="wrap">
        <AppIcon />
        <Box flex="1">
          <Text bold>Varnek Lumio {update.version}</Text>
          <P3 m={0}>{description}</P3>
        </Box>
        {button && (
          <ButtonPrimary key={button.name} size="small" disabled={!button.action} onClick={button.action}>
            {button.name}
          </ButtonPrimary>
        )}
        <ButtonSecondary size="small" onClick={onMore}>
          More
        </ButtonSecondary>
      </Flex>
      {unreachableClusters.length > 0 && (
        <Note>Unable to retrieve accepted client versions from some clusters.</Note>
      )}
      {downloadHost && <Note>Using {downloadHost} as the update server.</Note>}
      {update.requiresUacPrompt && <Note>Update your configuration to enable UAC-free updates.</Note>}
    </Frame>
  );
}

interface UpdaterContent {
  description: string;
  /** Without an action it is disabled. */
  button?: { name: string; action?: () => void };
}

function makeUpdaterContent(
  event: UpdateEvent,
  { downloadAppUpdate, quitAndInstallAppUpdate }: MainProcessClient,
): UpdaterContent {
  switch (event.kind) {
    case 'update-available':
      return event.autoDownload
        ? { description: 'Update available. Starting download…' }
        : {
            description: 'Update available',
            button: { name: 'Download', action: () => void downloadAppUpdate() },
          };
    case 'download-progress': {
      const { transferred, total } = event.progress;
      return { description: `Downloaded ${formatMB(transferred)} of ${formatMB(total)}` };
    }
    case 'update-downloaded':
      return {
        description: 'Ready to install',
        button: { name: 'Restart', action: () => void quitAndInstallAppUpdate() },
      };
    case 'installing':
      return { description: 'Ready to install', button: { name: 'Restarting…' } };
    case 'error':
      return { description: 'Update failed' };
  }
}
