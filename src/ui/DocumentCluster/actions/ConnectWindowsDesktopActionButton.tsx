import { useCallback } from 'react';
import type { WindowsDesktopUri } from '#common/uri/routing';
import type { WindowsDesktop } from '#gen/varnek/lib/orvane/v1/windows_desktop';
import { MenuLogin } from '#shared/components/LoginMenus';
import { useAppContext } from '../../hooks/useAppContext';
import { connectToWindowsDesktop } from '../../services/launchers/connectToWindowsDesktop';
import { buttonWidth, telemetry, toLoginItems } from './actionButton';

export function ConnectWindowsDesktopActionButton({ windowsDesktop }: { windowsDesktop: WindowsDesktop }) {
  const context = useAppContext();
  const { uri, logins } = windowsDesktop;
  return (
    <MenuLogin
      textTransform="none"
      width={195}
      buttonWidth={buttonWidth}
      getLoginItems={useCallback(() => toLoginItems(logins), [logins])}
      onSelect={(_, login) =>
        void connectToWindowsDesktop(context, { uri: uri as WindowsDesktopUri, login }, telemetry)
      }
    />
  );
}
