import type { WindowsDesktop } from '#gen/varnek/lib/orvane/v1/windows_desktop';

const DEFAULT_PORT = ':3389';

/** The usual port of remote desktops tells nobody anything. */
export function getWindowsDesktopAddrWithoutDefaultPort({ addr }: Pick<WindowsDesktop, 'addr'>): string {
  return addr.endsWith(DEFAULT_PORT) ? addr.slice(0, -DEFAULT_PORT.length) : addr;
}
