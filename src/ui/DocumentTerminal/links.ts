import { WebLinksAddon } from '@xterm/addon-web-links';
import type { Terminal } from '@xterm/xterm';
import { getPlatform, Platform } from '#design/theme';

/** Lets addresses in the output be opened, those that programs hide behind a text as well. */
export function openLinksOnClick(term: Terminal, el: HTMLElement): void {
  const isMac = getPlatform() === Platform.macOS;
  const linkHandler = {
    // A plain click only gives the terminal the focus.
    activate(event: MouseEvent, uri: string) {
      if (isMac ? event.metaKey : event.ctrlKey) window.open(uri);
    },
    hover(_: MouseEvent, uri: string) {
      el.title = `${uri}\n${isMac ? 'Command' : 'Ctrl'}+click to open`;
    },
    leave() {
      el.title = '';
    },
  };
  term.options.linkHandler = linkHandler;
  term.loadAddon(new WebLinksAddon(linkHandler.activate, linkHandler));
}
