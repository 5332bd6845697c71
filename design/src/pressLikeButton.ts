import type { KeyboardEvent } from 'react';

/** Lets the Enter key click an element that has the focus and is no button: its `onKeyDown`. */
export function clickOnEnter(event: KeyboardEvent<HTMLElement>) {
  if (event.key !== 'Enter' || event.target !== event.currentTarget) return;
  // The click may give the focus to a button, which the key would then press, too.
  event.preventDefault();
  event.currentTarget.click();
}
