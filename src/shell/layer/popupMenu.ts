import { Menu, type Point } from './menu';
import { openMenuSheet } from './menuSheet';
import type { MenuEntry } from './protocol';

let pointer: Point = { x: 0, y: 0 };
let isByKeyboard = false;
for (const type of ['pointerdown', 'contextmenu'] as const) {
  addEventListener(
    type,
    (event) => {
      if (!event.isTrusted) return;
      pointer = { x: event.clientX, y: event.clientY };
      isByKeyboard = event.pointerType === '';
    },
    { capture: true, passive: true },
  );
}

let closeOpenMenu: (() => void) | undefined;

/** Shows a menu where the pointer was pressed last, in place of the one that is open. */
export function popupMenu(entries: MenuEntry[]): Promise<number | undefined> {
  closeOpenMenu?.();
  return new Promise((resolve) => {
    const close = (id?: number) => {
      remove();
      closeOpenMenu = undefined;
      resolve(id);
    };
    const { sheet, moveFocus, remove } = openMenuSheet(
      (key) => {
        if (!menu.handleKey(key) && key === 'Escape') close();
      },
      () => close(),
    );
    const menu = new Menu(entries, { right: pointer, left: pointer }, sheet, close);
    closeOpenMenu = close;
    if (isByKeyboard) moveFocus();
  });
}
