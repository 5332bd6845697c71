import { Logger } from '#common/logger';
import { RimoClient } from '#shared/libs/rimo/rimoClient';
import type { AppContext } from '../appContext';
import type { DocumentDesktopSession } from '../documents/document';
import { openDesktopStream } from './openDesktopStream';
import { shareDirectoryInZeqd } from './shareDirectoryInZeqd';

/** Makes the client of a tab's desktop, for all connections that the tab will have. */
export function createDesktopClient(
  { zeqd, mainProcessClient, usageService }: AppContext,
  { desktopUri, login, origin }: DocumentDesktopSession,
): RimoClient {
  return new RimoClient({
    async getTransport(signal) {
      const transport = openDesktopStream(zeqd, { desktopUri, login }, signal);
      usageService.captureProtocolUse({
        uri: desktopUri,
        protocol: 'desktop',
        origin,
        accessThrough: 'proxy_service',
      });
      return transport;
    },
    selectSharedDirectory: (directoryId, signal) =>
      shareDirectoryInZeqd(mainProcessClient, { desktopUri, login, directoryId }, signal),
    logger: new Logger('RIMOClient'),
    policy: { mode: 'rimob' },
  });
}
