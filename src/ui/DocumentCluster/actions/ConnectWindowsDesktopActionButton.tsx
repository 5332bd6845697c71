import { useCallback } from 'react';
import { MenuLogin } from '#shared/components/LoginMenus';
import { useAppContext } from '../../hooks/useAppContext';
import { connectToWindowsDesktop } from '../../services/launchers/connectToWindowsDesktop';
import type { ResourceOfKind } from '../../services/resources/unifiedResource';
import { buttonWidth, telemetry, toLoginItems } from './actionButton';

export function ConnectWindowsDesktopActionButton({
  windowsDesktop,
}: {
  windowsDesktop: ResourceOfKind<'windows_desktop'>;
}) {
  const context = useAppContext();
  const { uri, name, logins } = windowsDesktop;
  return (
    <MenuLogin
      aria-label={`Connect to ${name}`}
      textTransform="none"
      width={195}
      buttonWidth={buttonWidth}
      getLoginItems={useCallback(() => toLoginItems(logins), [logins])}
      onSelect={(_, login) => void connectToWindowsDesktop(context, { uri, login }, telemetry)}
    />
  );
}
