import { assertUnreachable } from '../error';
import type { Platform } from '../runtimeSettings';

const actions = {
  tab1: 'open tab 1',
  tab2: 'open tab 2',
  tab3: 'open tab 3',
  tab4: 'open tab 4',
  tab5: 'open tab 5',
  tab6: 'open tab 6',
  tab7: 'open tab 7',
  tab8: 'open tab 8',
  tab9: 'open tab 9',
  closeTab: 'close a tab',
  newTab: 'open a new tab',
  newTerminalTab: 'open a new terminal tab',
  terminalCopy: 'copy text in the terminal',
  terminalPaste: 'paste text in the terminal',
  terminalSearch: 'search for text in the terminal',
  previousTab: 'go to the previous tab',
  nextTab: 'go to the next tab',
  openConnections: 'open the connection list',
  openClusters: 'open the cluster selector',
  openProfiles: 'open the profile selector',
  openSearchBar: 'open the search bar',
};

/** What a keyboard shortcut can do; the setting of each is `keymap.<action>`. */
export type KeyboardShortcutAction = keyof typeof actions;

export type Keymap = Record<KeyboardShortcutAction, string>;

export function getShortcutDesc(action: KeyboardShortcutAction): string {
  return (
    `Shortcut to ${actions[action]}. A valid shortcut contains at least one modifier and a single key code, ` +
    'for example "Shift+Tab". Function keys do not require a modifier.'
  );
}

export function getDefaultKeymap(platform: Platform): Keymap {
  switch (platform) {
    case 'win32':
      return { ...getTabShortcuts('Ctrl'), ...pcShortcuts };
    case 'linux':
      return { ...getTabShortcuts('Alt'), ...pcShortcuts };
    case 'darwin':
      return { ...getTabShortcuts('Command'), ...macShortcuts };
    default:
      return assertUnreachable(platform);
  }
}

const pcShortcuts = {
  closeTab: 'Ctrl+Shift+W',
  newTab: 'Ctrl+Shift+T',
  newTerminalTab: 'Ctrl+Shift+`',
  terminalCopy: 'Ctrl+Shift+C',
  terminalPaste: 'Ctrl+Shift+V',
  terminalSearch: 'Ctrl+Shift+F',
  previousTab: 'Ctrl+Shift+Tab',
  nextTab: 'Ctrl+Tab',
  openConnections: 'Ctrl+Shift+P',
  openClusters: 'Ctrl+Shift+E',
  openProfiles: 'Ctrl+Shift+I',
  openSearchBar: 'Ctrl+Shift+K',
};

const macShortcuts = {
  closeTab: 'Command+W',
  newTab: 'Command+T',
  newTerminalTab: 'Control+Shift+`',
  terminalCopy: 'Command+C',
  terminalPaste: 'Command+V',
  terminalSearch: 'Command+F',
  previousTab: 'Control+Shift+Tab',
  nextTab: 'Control+Tab',
  openConnections: 'Command+P',
  openClusters: 'Command+E',
  openProfiles: 'Command+I',
  openSearchBar: 'Command+K',
};

function getTabShortcuts(modifier: string) {
  return {
    tab1: `${modifier}+1`,
    tab2: `${modifier}+2`,
    tab3: `${modifier}+3`,
    tab4: `${modifier}+4`,
    tab5: `${modifier}+5`,
    tab6: `${modifier}+6`,
    tab7: `${modifier}+7`,
    tab8: `${modifier}+8`,
    tab9: `${modifier}+9`,
  };
}
