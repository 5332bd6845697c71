import { useCallback } from 'react';
import { MenuItem } from '#design/Menu';
import { MenuInputType, MenuLogin, MenuLoginWithActionMenu } from '#shared/components/LoginMenus';
import { useAppContext } from '../../hooks/useAppContext';
import { getServerLauncherArgs } from '../../services/dore/launcherArgs';
import { connectToServer } from '../../services/launchers/connectToServer';
import type { ResourceOfKind } from '../../services/resources/unifiedResource';
import { buttonWidth, telemetry, toLoginItems } from './actionButton';

export function ConnectServerActionButton({ server }: { server: ResourceOfKind<'server'> }) {
  const context = useAppContext();
  const { uri, hostname, logins } = server;
  const connectWithDore = () =>
    void context.doreService.launchDore(getServerLauncherArgs(server, context.clustersService));
  const menuLogin = {
    'aria-label': `Connect to ${hostname}`,
    inputType: MenuInputType.FILTER,
    width: buttonWidth,
    getLoginItems: useCallback(() => toLoginItems(logins), [logins]),
    onSelect: (_: unknown, login: string) =>
      void connectToServer(context, { uri, hostname, login }, telemetry),
  };
  if (!context.doreService.isSupported) {
    return <MenuLogin {...menuLogin} textTransform="none" alignButtonWidthToMenu />;
  }
  return (
    <MenuLoginWithActionMenu {...menuLogin} menuLabel={`Open menu of ${hostname}`} size="small">
      <MenuItem onClick={connectWithDore}>Connect with DOre</MenuItem>
    </MenuLoginWithActionMenu>
  );
}
