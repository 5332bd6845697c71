import { DoreService } from '#gen/varnek/lib/orvane/dore/v1/dore_service';
import type { IDoreServiceClient } from '#gen/varnek/lib/orvane/dore/v1/dore_service.client';
import { TerminalService } from '#gen/varnek/lib/orvane/v1/terminal_service';
import type { ITerminalServiceClient } from '#gen/varnek/lib/orvane/v1/terminal_service.client';
import type { Link } from '../link/link';
import type { FromPage, Mirror } from '../link/messages';
import type { BridgeGlobals } from './bridgeGlobals';
import { createMainProcessClient } from './mainProcessClient';
import type { PageMessages } from './pageMessages';
import { getPathForFile } from './pathForFile';
import { createPtyServiceClient } from './ptyServiceClient';
import { createServiceClient } from './serviceClient';

type Clients = Omit<BridgeGlobals, 'setupZeqdEventContextBridgeService'>;

export function createClients(link: Link<FromPage>, messages: PageMessages, mirror: Mirror): Clients {
  return {
    mainProcessClient: createMainProcessClient(link, messages, mirror),
    zeqClient: {
      ...createServiceClient<ITerminalServiceClient>(link, TerminalService),
      setSharedDirectoryForDesktopSession() {
        throw new Error('This method is not permitted in the renderer process.');
      },
    },
    doreClient: createServiceClient<IDoreServiceClient>(link, DoreService),
    ptyServiceClient: createPtyServiceClient(link),
    getPathForFile: (file) => getPathForFile(messages, file),
  };
}
