import type { AppConfig } from '#common/config/appConfigSchema';
import type { TtyTerminal } from './ttyTerminal';

type Options = { el: HTMLElement; openContextMenu(): void };

/** Does what the user has chosen for the right button, before the emulator or a program in it gets the click. */
export function handleRightClicks(
  terminal: TtyTerminal,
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
