import { scrollIntoView } from '#shared/libs/scrollIntoView';
import { ignoreEarlyClicks } from '../services/strayInput';

/**
 * The `ref` of an alert above rows with buttons. It moves these rows when it appears, and again when a press on one of
 * the buttons removes it. A second click at the same position would then hit another row.
 */
export function showAboveRows(alert: HTMLElement | null): () => void {
  scrollIntoView(alert);
  const view = alert?.parentElement ?? null;
  ignoreEarlyClicks(view);
  return () => ignoreEarlyClicks(view);
}
