import { getErrorMessage } from '#common/error';
import type { LogSink } from '#common/logger';
import { showErrorBox } from '#src/shell/errorBox';
import type { ShellWindow } from '#src/shell/window';
import { withoutQuery } from '../withoutQuery';
import type { OpenTrustedLink } from './openTrustedLink';

/** Opens trusted links in the system's browser; the window itself shows nothing but its own page. */
export function registerNavigationHandlers(
  window: ShellWindow,
  openTrustedLink: OpenTrustedLink,
  logger: LogSink,
): void {
  window.on('navigation-refused', (url) => {
    logger.warn(
      `Navigating away from the interface to ${withoutQuery(url)} is not allowed; does the link lack target="_blank"?`,
    );
  });

  window.on('new-window-refused', async (url) => {
    try {
      await openTrustedLink(url);
    } catch (error) {
      await showErrorBox('Cannot open this link', getErrorMessage(error), window);
    }
  });
}
