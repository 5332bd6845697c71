import { isBrowserShortcut } from './browserShortcuts';
import { isOnSurface, repeatKeyOnSurface } from './surface';

const isMac = navigator.platform.startsWith('Mac');
let takeKey: ((key: string) => void) | undefined;
let hidesNextKey = false;

// Added before the page does anything, so that these listeners are asked first: the page doesn't hear what is typed
// into a menu or a dialog.
addEventListener(
  'keydown',
  (event) => {
    if (hidesNextKey) {
      hidesNextKey = false;
    } else if (takeKey) {
      event.preventDefault();
      if (event.isTrusted) takeKey(event.key);
    } else if (isOnSurface(event.target)) {
      // Held a moment too long, Enter would also answer the question that it has led to.
      const isHeldEnter = event.repeat && event.key === 'Enter';
      if (isHeldEnter || isBrowserShortcut(event, isMac)) event.preventDefault();
      if (!isHeldEnter) repeatKeyOnSurface(event.key);
    } else {
      return;
    }
    event.stopImmediatePropagation();
  },
  { capture: true },
);
for (const type of ['keyup', 'keypress', 'beforeinput', 'input'] as const) {
  addEventListener(
    type,
    (event) => {
      if (takeKey || isOnSurface(event.target)) event.stopImmediatePropagation();
    },
    { capture: true },
  );
}

/** Gives every key to the shell, or with no handler to the page again. */
export function takeKeys(handler: ((key: string) => void) | undefined): void {
  takeKey = handler;
}

/** Keeps the next key press from the page, but not from the browser. */
export function hideNextKeyFromPage(): void {
  hidesNextKey = true;
}
