import { useCallback } from 'react';
import { MenuItem } from '#design/Menu';
import { MenuInputType, MenuLoginWithActionMenu } from '#shared/components/LoginMenus';
import { useAppContext } from '../../hooks/useAppContext';
import { getServerLauncherArgs } from '../../services/dore/launcherArgs';
import { connectToServer } from '../../services/launchers/connectToServer';
import type { ResourceOfKind } from '../../services/resources/unifiedResource';
import { buttonWidth, telemetry, toLoginItems } from './actionButton';

export function ConnectServerActionButton({ server }: { server: ResourceOfKind<'server'> }) {
  const context = useAppContext();
  const { uri, hostname, logins } = server;
  const connectWithDore = () =>
    void context.doreService.launch(getServerLauncherArgs(server, context.clustersService));
  return (
    <MenuLoginWithActionMenu
      aria-label={`Connect to ${hostname}`}
      menuLabel={`Open menu of ${hostname}`}
      inputType={MenuInputType.FILTER}
      size="small"
      width={buttonWidth}
      getLoginItems={useCallback(() => toLoginItems(logins), [logins])}
      onSelect={(_, login) => void connectToServer(context, { uri, hostname, login }, telemetry)}
    >
      <MenuItem onClick={connectWithDore}>Connect with DOre</MenuItem>
    </MenuLoginWithActionMenu>
  );
}
