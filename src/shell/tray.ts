import type { MenuItem } from './menuTemplate';

export interface TrayOptions {
  icon: string;
  tooltip: string;
  menu: MenuItem[];
}

/** Puts an icon into the desktop's tray; false where the desktop has none that we can reach. */
export async function createTray(_options: TrayOptions): Promise<boolean> {
  return false;
}
