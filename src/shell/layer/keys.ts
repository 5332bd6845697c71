let takeKey: ((key: string) => void) | undefined;
let hidesNextKey = false;

// Added before the page's scripts run, so that these listeners are asked first.
addEventListener(
  'keydown',
  (event) => {
    if (hidesNextKey) {
      hidesNextKey = false;
      event.stopImmediatePropagation();
    } else if (takeKey) {
      event.preventDefault();
      event.stopImmediatePropagation();
      if (event.isTrusted) takeKey(event.key);
    }
  },
  { capture: true },
);
addEventListener(
  'keyup',
  (event) => {
    if (takeKey) event.stopImmediatePropagation();
  },
  { capture: true },
);

/** Gives every key to the shell, or with no handler to the page again. */
export function takeKeys(handler: ((key: string) => void) | undefined): void {
  takeKey = handler;
}

/** Keeps the next key press from the page, but not from the browser. */
export function hideNextKeyFromPage(): void {
  hidesNextKey = true;
}
