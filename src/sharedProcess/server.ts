import { Server, type ServerCredentials } from '@grpc/grpc-js';
import { Logger } from '#common/logger';
import type { RuntimeSettings } from '#common/runtimeSettings';
import { TERMINATE_MESSAGE } from '#common/terminateMessage';
import { ptyHostServiceDefinition } from '#gen/varnek/web/orvane/ptyhost/v1/pty_host_service.grpc-server';
import { anyMessageSize } from '#src/services/grpcClient';
import { createGrpcCredentials } from '#src/services/grpcCredentials/ptyHostCredentials';
import { PtyHostService } from './ptyHostService';

/** Serves the terminals to the bridge until the main process ends, or sends the message to terminate. */
export async function initializeServer(runtimeSettings: RuntimeSettings): Promise<void> {
  const logger = new Logger('gRPC server');
  const { requestedNetworkAddress } = runtimeSettings.sharedProcess;
  if (!requestedNetworkAddress) throw new Error('Provide gRPC server address');

  const server = new Server(anyMessageSize);
  const service = new PtyHostService();
  server.addService(ptyHostServiceDefinition, service.handlers);
  terminateWithMainProcess(server, service);

  try {
    const credentials = await createGrpcCredentials(runtimeSettings);
    bind(server, requestedNetworkAddress.replace(/^tcp:\/\//, ''), credentials, logger);
  } catch (error) {
    logger.error('Could not start shared server', error);
  }
}

function bind(server: Server, address: string, credentials: ServerCredentials, logger: Logger): void {
  server.bindAsync(address, credentials, (error, port) => {
    if (error) logger.error(error.message);
    else sendBoundNetworkPortToStdout(port);
  });
}

/** The main process waits for this line. */
function sendBoundNetworkPortToStdout(port: number): void {
  console.log(`{LUMIO_GRPC_PORT: ${port}}`);
}

/** Also terminates when the main process is gone, as nobody else could stop the terminals. */
function terminateWithMainProcess(server: Server, service: PtyHostService): void {
  const terminate = async () => {
    server.forceShutdown();
    await service.dispose();
    // The last log lines may still be on their way.
    process.stdout.write('', () => process.exit(0));
  };
  process.once('disconnect', terminate);
  // The main process may have gone while this program was loading.
  if (!process.connected) void terminate();
  process.on('message', (message) => {
    if (message !== TERMINATE_MESSAGE) return;
    new Logger('Process').info('Received terminate message, exiting');
    void terminate();
  });
}
