import type { MenuItem } from './menuTemplate';

interface TrayOptions {
  icon: string;
  tooltip: string;
  menu: MenuItem[];
}

/**
 * Puts an icon into the desktop's tray, and answers whether there is one now. No desktop opens its tray to a plain
 * Node.js program so far, so an application has to do without.
 */
export async function createTray(_options: TrayOptions): Promise<boolean> {
  return false;
}
