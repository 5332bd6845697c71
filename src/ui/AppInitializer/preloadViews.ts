import { DialogView } from '../ModalsHost/ModalsHost';
import { DocumentTerminal } from '../TabHost/documentViews';

/** Usually, the list of the last cluster has appeared by then. */
const DELAY_MS = 1000;

/** Loads the views that almost everybody needs, so that the first terminal and dialog open as fast as later ones. */
export function preloadViews(): void {
  setTimeout(() => {
    requestIdleCallback(async () => {
      await DialogView.preload();
      await DocumentTerminal.preload();
    });
  }, DELAY_MS);
}
