import { rm } from 'node:fs/promises';
import {
  Server,
  type ServerCredentials,
  type ServerUnaryCall,
  type sendUnaryData,
  status,
} from '@grpc/grpc-js';
import type { MethodInfo } from '@protobuf-ts/runtime-rpc';
import type { LogSink } from '#common/logger';
import { ZeqdEventsService } from '#gen/varnek/lib/orvane/v1/zeqd_events_service';
import { zeqdEventsServiceDefinition } from '#gen/varnek/lib/orvane/v1/zeqd_events_service.grpc-server';
import { anyMessageSize } from '#src/services/grpcClient';
import { filterSensitiveProperties } from '#src/services/zeqd/filterSensitiveProperties';
import type { Link } from '../link/link';
import { isDismissedByUser, ZEQD_EVENT, type ZeqdEventArgs } from '../link/zeqdEvents';

export type ZeqdEventsServer = {
  /** What the daemon is told to call. */
  resolvedAddress: string;
  /** Ends the server and every call in progress. */
  close(): void;
};

/** Serves the daemon's callbacks and has the page answer them. */
export async function createZeqdEventsServer(
  requestedAddress: string,
  credentials: ServerCredentials,
  link: Link,
  logger: LogSink,
): Promise<ZeqdEventsServer> {
  const server = new Server(anyMessageSize);
  const resolvedAddress = await bind(server, requestedAddress, credentials, logger);
  const handlers = ZeqdEventsService.methods.map((method) => [
    method.localName,
    createCallHandler(method, link, logger),
  ]);
  server.addService(zeqdEventsServiceDefinition, Object.fromEntries(handlers));
  return { resolvedAddress, close: () => server.forceShutdown() };
}

async function bind(
  server: Server,
  requestedAddress: string,
  credentials: ServerCredentials,
  logger: LogSink,
): Promise<string> {
  await removeStaleSocket(requestedAddress);
  return new Promise((resolve, reject) => {
    server.bindAsync(requestedAddress.replace(/^tcp:\/\//, ''), credentials, (error, port) => {
      if (error) {
        logger.error(error.message);
        reject(error);
        return;
      }
      const resolvedAddress = requestedAddress.startsWith('tcp:') ? `localhost:${port}` : requestedAddress;
      logger.info(`zeqd events server is listening on ${resolvedAddress}`);
      resolve(resolvedAddress);
    });
  });
}

/** A page that is loaded again binds the same socket; one that a killed server left behind would refuse it. */
async function removeStaleSocket(requestedAddress: string): Promise<void> {
  const socketPath = /^unix:\/\/(.*)/.exec(requestedAddress)?.[1];
  if (socketPath) await rm(socketPath, { force: true });
}

function createCallHandler({ localName: name, O: responseType }: MethodInfo, link: Link, logger: LogSink) {
  return async (call: ServerUnaryCall<object, object>, answer: sendUnaryData<object>): Promise<void> => {
    const { request } = call;
    logger.info(`got ${name}`, filterSensitiveProperties(request));

    const daemonCancelled = new AbortController();
    const cancel = () => {
      logger.error(`canceled by client ${name}`);
      daemonCancelled.abort();
    };
    call.once('cancelled', cancel);
    const reply: typeof answer = (...args) => {
      // The event also comes when an answered call ends.
      call.off('cancelled', cancel);
      answer(...args);
    };

    try {
      const args: ZeqdEventArgs = { name, request };
      const response = await link.call(ZEQD_EVENT, args, daemonCancelled.signal);
      if (daemonCancelled.signal.aborted) return;
      reply(null, responseType.create(response as object));
      logger.info(`replied to ${name}`, filterSensitiveProperties(response as object));
    } catch (failure) {
      if (daemonCancelled.signal.aborted) return;
      const { message } = failure as Error;
      const error = { code: isDismissedByUser(failure) ? status.ABORTED : status.UNKNOWN, details: message };
      reply(error);
      logger.error(`replied with error to ${name}`, error);
    }
  };
}
