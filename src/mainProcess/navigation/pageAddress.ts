import { openPagePort, type PagePort } from '#src/bridge/node/pagePort';
import type { FileStorages } from '#src/services/fileStorage/fileStorages';

/** The port on which the page was served last. */
const PAGE_PORT_KEY = 'pagePort';

/** Wayland's desktops know the window by this path: other programs have pages on this computer, too. */
export const PAGE_PATH = '/varnek-lumio';

/** Opens the port of the last start if it is free, for the page's own storage belongs to it. */
export async function openLastPagePort({ appStateFileStorage }: FileStorages): Promise<PagePort> {
  const pagePort = await openPagePort(readPort(appStateFileStorage.get(PAGE_PORT_KEY)));
  appStateFileStorage.put(PAGE_PORT_KEY, pagePort.port);
  return pagePort;
}

/** Browsers open no page on many of the ports below; the system itself gives higher ones. */
function readPort(stored: unknown): number | undefined {
  const isUsable =
    typeof stored === 'number' && Number.isInteger(stored) && stored > 10_080 && stored <= 65_535;
  return isUsable ? stored : undefined;
}
