import { useCallback } from 'react';
import { MenuInputType, MenuLogin } from '#shared/components/LoginMenus';
import { useAppContext } from '../../hooks/useAppContext';
import { connectToServer } from '../../services/launchers/connectToServer';
import type { ResourceOfKind } from '../../services/resources/unifiedResource';
import { buttonWidth, telemetry, toLoginItems } from './actionButton';

export function ConnectServerActionButton({ server }: { server: ResourceOfKind<'server'> }) {
  const context = useAppContext();
  const { uri, hostname, logins } = server;
  return (
    <MenuLogin
      inputType={MenuInputType.FILTER}
      textTransform="none"
      width={buttonWidth}
      alignButtonWidthToMenu
      getLoginItems={useCallback(() => toLoginItems(logins), [logins])}
      onSelect={(_, login) => void connectToServer(context, { uri, hostname, login }, telemetry)}
    />
  );
}
