import type { IDoreServiceClient } from '#gen/varnek/lib/orvane/dore/v1/dore_service.client';
import type { ITerminalServiceClient } from '#gen/varnek/lib/orvane/v1/terminal_service.client';
import type { MainProcessClient } from './mainProcessClient';
import type { PtyServiceClient } from './ptyServiceClient';
import type { ServiceClient } from './serviceClient';
import type { ZeqdEventsHandlers } from './zeqdEventsHandlers';

export type ZeqdClient = ServiceClient<ITerminalServiceClient>;
export type DoreClient = ServiceClient<IDoreServiceClient>;

/** Everything through which the interface reaches the world outside its page. */
export type BridgeGlobals = {
  mainProcessClient: MainProcessClient;
  zeqClient: ZeqdClient;
  doreClient: DoreClient;
  ptyServiceClient: PtyServiceClient;
  setupZeqdEventContextBridgeService(handlers: ZeqdEventsHandlers): void;
  /** The path of a file that the user dropped into the page or picked in it. */
  getPathForFile(file: File): Promise<string>;
};
