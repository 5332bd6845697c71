import { Logger } from '#common/logger';
import {
  AutoUpdateServiceClient,
  type IAutoUpdateServiceClient,
} from '#gen/varnek/lib/orvane/auto_update/v1/auto_update_service.client';
import {
  type ITerminalServiceClient,
  TerminalServiceClient,
} from '#gen/varnek/lib/orvane/v1/terminal_service.client';
import { explainEnd, type HelperEnds } from '#src/services/explainEnd';
import { createTransport, LocalClient } from '#src/services/grpcClient';
import type { LinkSettings } from '#src/services/grpcCredentials/credentials';
import { createGrpcCredentials } from '#src/services/grpcCredentials/mainProcessCredentials';
import { loggingInterceptor } from '#src/services/zeqd/loggingInterceptor';

/** The main process's own clients of the daemon. */
export type ZeqdClients = {
  terminalService: ITerminalServiceClient;
  autoUpdateService: IAutoUpdateServiceClient;
};

export async function setUpZeqdClients(
  settings: LinkSettings,
  address: string,
  helperEnds: HelperEnds,
): Promise<ZeqdClients> {
  const credentials = await createGrpcCredentials(settings);
  const client = new LocalClient(address, credentials, [explainEnd('zeqd', helperEnds)]);
  const transport = createTransport(client, [loggingInterceptor(new Logger('zeqd'))]);
  return {
    terminalService: new TerminalServiceClient(transport),
    autoUpdateService: new AutoUpdateServiceClient(transport),
  };
}
