import type { LogSink } from '#common/logger';
import type { Cluster } from '#gen/varnek/lib/orvane/v1/cluster';
import { showErrorBox } from '#src/shell/errorBox';
import { openExternal } from '#src/shell/openExternal';
import type { ShellWindow } from '#src/shell/window';
import { withoutQuery } from '../withoutQuery';
import { isUrlSafe } from './allowedUrls';

/** Opens trusted links in the system's browser; the window itself shows nothing but its own page. */
export function registerNavigationHandlers(
  window: ShellWindow,
  getRootClusters: () => readonly Cluster[],
  logger: LogSink,
): void {
  window.on('navigation-refused', (url) => {
    logger.warn(
      `Navigating away from the interface to ${withoutQuery(url)} is not allowed; does the link lack target="_blank"?`,
    );
  });

  window.on('new-window-refused', async (rawUrl) => {
    if (URL.canParse(rawUrl) && isUrlSafe(new URL(rawUrl), getRootClusters(), logger)) {
      await openExternal(rawUrl).catch((error) =>
        showErrorBox('Cannot open this link', error.message, window),
      );
      return;
    }
    logger.warn(`Opening a new window to ${withoutQuery(rawUrl)} is not allowed`);
    await showErrorBox(
      'Cannot open this link',
      'The domain does not match any of the allowed domains. Check main.log for more details.',
      window,
    );
  });
}
