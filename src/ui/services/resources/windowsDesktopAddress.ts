import type { WindowsDesktop } from '#gen/varnek/lib/orvane/v1/windows_desktop';

/** The usual port of remote desktops tells nobody anything. An IPv6 address stays as it is. */
export function getWindowsDesktopAddrWithoutDefaultPort({ addr }: Pick<WindowsDesktop, 'addr'>): string {
  return /^([^:]*):3389$/.exec(addr)?.[1] ?? addr;
}
