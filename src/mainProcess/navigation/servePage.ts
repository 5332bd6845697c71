import { randomBytes } from 'node:crypto';
import path from 'node:path';
import type { WebSocket } from 'ws';
import type { RuntimeSettings } from '#common/runtimeSettings';
import { staticConfig } from '#common/staticConfig';
import { PAGE_SECRET_NAME } from '#src/bridge/link/pageSecret';
import { startPageServer } from '#src/bridge/node/pageServer';
import type { FileStorage } from '#src/services/fileStorage/fileStorage';
import type { ShellPage } from '#src/shell/window';
import { createAppFilesHandler } from './appFiles';

/** The port on which the page was served last. */
const PAGE_PORT_KEY = 'pagePort';

type ServePageOptions = {
  /** Holds the page in `ui`. */
  programsDir: string;
  settings: RuntimeSettings;
  appStateFileStorage: FileStorage;
  connectPage(socket: WebSocket): void;
};

/** Serves the interface to the window, and to nobody else. */
export async function servePage(options: ServePageOptions): Promise<ShellPage> {
  const { programsDir, settings, appStateFileStorage, connectPage } = options;
  const secret = randomBytes(32).toString('hex');
  const { port, origin } = await startPageServer({
    preferredPort: readPort(appStateFileStorage.get(PAGE_PORT_KEY)),
    secret,
    answerRequest: createAppFilesHandler({
      directory: path.join(programsDir, 'ui'),
      allowedConnection: new URL(staticConfig.feedbackAddress).origin,
      debug: settings.debug,
    }),
    connectPage,
  });
  appStateFileStorage.put(PAGE_PORT_KEY, port);
  return { url: `${origin}/`, globals: { [PAGE_SECRET_NAME]: secret } };
}

/** Browsers open no page on many of the ports below; the system itself gives higher ones. */
function readPort(stored: unknown): number | undefined {
  const isUsable =
    typeof stored === 'number' && Number.isInteger(stored) && stored > 10_080 && stored <= 65_535;
  return isUsable ? stored : undefined;
}
