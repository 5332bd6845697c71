import { takeKeys } from './keys';
import { addToSurface, make } from './surface';

/**
 * Opens the sheet over the whole window on which menus are drawn. While it is open, every key and every click is the
 * menus' own; a click beside them, another window or a new size closes it. So does the focus when it moves in the page: a
 * dialog that has opened by itself needs the keys.
 */
export function openMenuSheet(handleKey: (key: string) => void, close: () => void) {
  const sheet = make('div', { class: 'backdrop', popover: 'manual' });
  const listeners = new AbortController();
  const { signal } = listeners;

  sheet.addEventListener('pointerdown', (event) => {
    event.preventDefault();
    if (event.target === sheet) close();
  });
  sheet.addEventListener('mousedown', (event) => event.preventDefault());
  sheet.addEventListener('contextmenu', (event) => event.preventDefault());
  addEventListener('blur', close, { signal });
  addEventListener('resize', close, { signal });
  addEventListener('focusin', close, { signal });

  addToSurface(sheet);
  sheet.showPopover();
  takeKeys(handleKey);
  return {
    sheet,
    remove() {
      takeKeys(undefined);
      listeners.abort();
      sheet.remove();
    },
  };
}
