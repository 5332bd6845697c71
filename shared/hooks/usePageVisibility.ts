import { useSyncExternalStore } from 'react';

function subscribe(notify: () => void): () => void {
  document.addEventListener('visibilitychange', notify);
  return () => document.removeEventListener('visibilitychange', notify);
}

/** Whether the window can be seen: a minimised one can't, nor, on Windows and macOS, one that others cover. */
export function usePageVisibility(): boolean {
  return useSyncExternalStore(subscribe, () => !document.hidden);
}
