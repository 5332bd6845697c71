import { useCallback } from 'react';
import type { ServerUri } from '#common/uri/routing';
import type { Server } from '#gen/varnek/lib/orvane/v1/server';
import { MenuInputType, MenuLogin } from '#shared/components/LoginMenus';
import { useAppContext } from '../../hooks/useAppContext';
import { connectToServer } from '../../services/launchers/connectToServer';
import { buttonWidth, telemetry, toLoginItems } from './actionButton';

export function ConnectServerActionButton({ server }: { server: Server }) {
  const context = useAppContext();
  const { uri, hostname, logins } = server;
  return (
    <MenuLogin
      inputType={MenuInputType.FILTER}
      textTransform="none"
      width={buttonWidth}
      alignButtonWidthToMenu
      getLoginItems={useCallback(() => toLoginItems(logins), [logins])}
      onSelect={(_, login) =>
        void connectToServer(context, { uri: uri as ServerUri, hostname, login }, telemetry)
      }
    />
  );
}
