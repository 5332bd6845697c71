import { GrpcTransport } from '@protobuf-ts/grpc-transport';
import { Logger } from '#common/logger';
import {
  AutoUpdateServiceClient,
  type IAutoUpdateServiceClient,
} from '#gen/varnek/lib/orvane/auto_update/v1/auto_update_service.client';
import {
  type ITerminalServiceClient,
  TerminalServiceClient,
} from '#gen/varnek/lib/orvane/v1/terminal_service.client';
import type { LinkSettings } from '#src/services/grpcCredentials/credentials';
import { createGrpcCredentials } from '#src/services/grpcCredentials/mainProcess';
import { loggingInterceptor } from '#src/services/zeqd/loggingInterceptor';

/** The main process's own clients of the daemon. */
export type ZeqdClients = {
  terminalService: ITerminalServiceClient;
  autoUpdateService: IAutoUpdateServiceClient;
};

export async function setUpZeqdClients(settings: LinkSettings, address: string): Promise<ZeqdClients> {
  const transport = new GrpcTransport({
    host: address,
    channelCredentials: await createGrpcCredentials(settings),
    interceptors: [loggingInterceptor(new Logger('zeqd'))],
    // Proxies of the environment are no road to a process on this computer.
    clientOptions: { 'grpc.enable_http_proxy': 0 },
  });
  return {
    terminalService: new TerminalServiceClient(transport),
    autoUpdateService: new AutoUpdateServiceClient(transport),
  };
}
