import type { KeyboardEvent } from 'react';

/** Lets Enter and the space bar click an element that has the focus and is no button: its `onKeyDown`. */
export function pressLikeButton(event: KeyboardEvent<HTMLElement>) {
  if (!['Enter', ' '].includes(event.key) || event.target !== event.currentTarget) return;
  // The click may give the focus to a button, which the key would then press, too.
  event.preventDefault();
  event.currentTarget.click();
}
