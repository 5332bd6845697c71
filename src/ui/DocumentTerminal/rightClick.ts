import type { Terminal } from '@xterm/xterm';
import type { AppConfig } from '#common/config/appConfigSchema';

type ClickedTerminal = { term: Terminal; copySelection(): Promise<void>; paste(): Promise<void> };
type Options = { el: HTMLElement; openContextMenu(): void };

/** Does what the user has chosen for the right button, before the emulator or a program in it gets the click. */
export function handleRightClicks(
  terminal: ClickedTerminal,
  mode: AppConfig['terminal.rightClick'],
  { el, openContextMenu }: Options,
): void {
  terminal.term.element?.addEventListener('contextmenu', (event) => {
    event.preventDefault();
    if (mode === 'menu') openContextMenu();
  });
  el.addEventListener(
    'mousedown',
    (event) => {
      if (event.button !== 2) return;
      event.preventDefault();
      event.stopImmediatePropagation();
      if (mode === 'menu') return;
      if (mode === 'copyPaste' && terminal.term.hasSelection()) {
        void terminal.copySelection();
        terminal.term.clearSelection();
      } else void terminal.paste();
    },
    { capture: true },
  );
}
