import { getErrorMessage } from '#common/error';
import { Application, Config, Link, Terminal, Unlink } from '#design/Icon';
import type { MenuListEntry } from '#shared/components/MenuList';
import { useAppContext } from '../hooks/useAppContext';
import { useKeyboardShortcutFormatters } from '../hooks/useKeyboardShortcuts';
import { useNewTabOpener } from '../hooks/useNewTabOpener';
import { useStoreSelector } from '../hooks/useStoreSelector';
import type { AppContext } from '../services/appContext';
import { getActiveRootClusterUri } from '../services/workspaces/activeWorkspace';

/** The entries of the additional actions that this platform and installation have. */
export function useMenuItems(): MenuListEntry[] {
  const context = useAppContext();
  const { mainProcessClient, commandLauncher, appUpdatesService } = context;
  const { getAccelerator } = useKeyboardShortcutFormatters();
  const { openTerminalTab } = useNewTabOpener();
  const isAnyWorkspaceActive = useStoreSelector('workspacesService', getActiveRootClusterUri) !== undefined;
  const isMac = mainProcessClient.getRuntimeSettings().platform === 'darwin';

  const entries: (MenuListEntry & { isVisible: boolean })[] = [
    {
      title: 'Open new terminal',
      isVisible: true,
      Icon: Terminal,
      accelerator: getAccelerator('newTerminalTab'),
      isDisabled: !isAnyWorkspaceActive,
      disabledText: 'You need to be logged in to a cluster to open new terminals.',
      onNavigate: openTerminalTab,
    },
    {
      title: 'Open config file',
      isVisible: true,
      Icon: Config,
      onNavigate: () => void openConfigFile(context),
    },
    {
      title: 'Install zeq in PATH',
      isVisible: isMac,
      Icon: Link,
      onNavigate: () => commandLauncher.executeCommand('zeq-install'),
    },
    {
      title: 'Remove zeq from PATH',
      isVisible: isMac,
      Icon: Unlink,
      onNavigate: () => commandLauncher.executeCommand('zeq-uninstall'),
    },
    {
      title: 'Check for updates…',
      isVisible: mainProcessClient.supportsAppUpdates(),
      Icon: Application,
      onNavigate: () => appUpdatesService.openDialog(),
    },
  ];
  return entries.filter(({ isVisible }) => isVisible);
}

async function openConfigFile({ mainProcessClient, notificationsService }: AppContext): Promise<void> {
  try {
    const path = await mainProcessClient.openConfigFile();
    notificationsService.notifyInfo(`Opened the config file at ${path}.`);
  } catch (error) {
    notificationsService.notifyError({
      title: 'Could not open the config file',
      description: getErrorMessage(error),
    });
  }
}
