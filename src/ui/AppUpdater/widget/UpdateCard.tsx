import type { AppUpdateEvent, AppUpdateInfo } from '#common/appUpdate';
import { Box } from '#design/Box';
import { ButtonPrimary, ButtonSecondary } from '#design/Button';
import { Flex } from '#design/Flex';
import { Stack } from '#design/Stack';
import { styledWith } from '#design/styleProps';
import { P3, Text } from '#design/Text';
import { theme } from '#design/theme';
import { useAppContext } from '../../hooks/useAppContext';
import { getForeignDownloadHost } from '../../services/appUpdates/downloadHost';
import { formatMB } from '../../services/appUpdates/formatMB';
import { AppIcon } from '../AppIcon';
import { Note } from '../Note';
import { RestartButton } from '../RestartButton';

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
          <P3 m={0}>{describe(event)}</P3>
        </Box>
        {event.kind === 'update-available' && !event.autoDownload && (
          <ButtonPrimary size="small" onClick={() => void mainProcessClient.downloadAppUpdate()}>
            Download
          </ButtonPrimary>
        )}
        {(event.kind === 'update-downloaded' || event.kind === 'installing') && (
          <RestartButton size="small" isRestarting={event.kind === 'installing'} />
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

function describe(event: UpdateEvent): string {
  switch (event.kind) {
    case 'update-available':
      return event.autoDownload ? 'Update available. Starting download…' : 'Update available';
    case 'download-progress': {
      const { transferred, total } = event.progress;
      return `Downloaded ${formatMB(transferred)} of ${formatMB(total)}`;
    }
    case 'update-downloaded':
    case 'installing':
      return 'Ready to install';
    case 'error':
      return 'Update failed';
  }
}
