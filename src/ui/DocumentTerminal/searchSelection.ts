import type { SearchAddon } from '@xterm/addon-search';
import type { Terminal } from '@xterm/xterm';
import { getSearchedBuffer } from './searchedLines';

/**
 * Joins a search with its terminal. Whenever output comes, the addon marks the matches anew and selects one of them. A
 * user who is in the terminal keeps what they have selected, such as a text to copy.
 */
export function loadSearch(term: Terminal, el: HTMLElement, addon: SearchAddon): void {
  const whileUserIsElsewhere = <Args extends unknown[]>(change: (...args: Args) => void) => ({
    value: (...args: Args) => {
      if (!el.contains(document.activeElement)) change.apply(term, args);
    },
  });
  const searched = Object.create(term, {
    buffer: { value: getSearchedBuffer(term) },
    select: whileUserIsElsewhere(term.select),
    clearSelection: whileUserIsElsewhere(term.clearSelection),
  });
  term.loadAddon({ activate: () => addon.activate(searched), dispose: () => addon.dispose() });
}
