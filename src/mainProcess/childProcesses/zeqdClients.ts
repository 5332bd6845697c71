import { Logger } from '#common/logger';
import {
  AutoUpdateServiceClient,
  type IAutoUpdateServiceClient,
} from '#gen/varnek/lib/orvane/auto_update/v1/auto_update_service.client';
import {
  type ITerminalServiceClient,
  TerminalServiceClient,
} from '#gen/varnek/lib/orvane/v1/terminal_service.client';
import { createGrpcClient, createTransport } from '#src/services/grpcClient';
import type { LinkSettings } from '#src/services/grpcCredentials/credentials';
import { createGrpcCredentials } from '#src/services/grpcCredentials/mainProcessCredentials';
import { loggingInterceptor } from '#src/services/zeqd/loggingInterceptor';

/** The main process's own clients of the daemon. */
export type ZeqdClients = {
  terminalService: ITerminalServiceClient;
  autoUpdateService: IAutoUpdateServiceClient;
};

export async function setUpZeqdClients(settings: LinkSettings, address: string): Promise<ZeqdClients> {
  const client = createGrpcClient(address, await createGrpcCredentials(settings));
  const transport = createTransport(client, [loggingInterceptor(new Logger('zeqd'))]);
  return {
    terminalService: new TerminalServiceClient(transport),
    autoUpdateService: new AutoUpdateServiceClient(transport),
  };
}
