import type { MethodInfo, RpcInputStream, RpcInterceptor, RpcOutputStream } from '@protobuf-ts/runtime-rpc';
import type { LogSink } from '#common/logger';
import { filterSensitiveProperties } from './filterSensitiveProperties';

/** Methods whose messages are too many to log; their errors are logged. */
export const OMITTED_METHODS = new Set(['ConnectToDesktop']);

type MethodLogger = ReturnType<typeof makeMethodLogger>;

/** Logs what every call sends and receives, without secrets, and changes nothing in the call. */
export function loggingInterceptor(logger: LogSink): RpcInterceptor {
  return {
    interceptUnary(next, method, input, options) {
      const methodLogger = makeMethodLogger(logger, method);
      const call = next(method, input, options);
      methodLogger.logRequest(input);
      call.then(({ response }) => methodLogger.logResponse(response), methodLogger.logError);
      return call;
    },

    interceptClientStreaming(next, method, options) {
      const methodLogger = makeMethodLogger(logger, method);
      const call = next(method, options);
      logSentMessages(call.requests, methodLogger);
      call.then(({ response }) => methodLogger.logResponse(response), methodLogger.logError);
      return call;
    },

    interceptServerStreaming(next, method, input, options) {
      const methodLogger = makeMethodLogger(logger, method);
      const call = next(method, input, options);
      methodLogger.logRequest(input);
      logReceivedMessages(call.responses, methodLogger);
      return call;
    },

    interceptDuplex(next, method, options) {
      const methodLogger = makeMethodLogger(logger, method);
      const call = next(method, options);
      logSentMessages(call.requests, methodLogger);
      logReceivedMessages(call.responses, methodLogger);
      return call;
    },
  };
}

export function makeMethodLogger(logger: LogSink, method: MethodInfo) {
  const description = `${method.service.typeName} ${method.name}`;
  const isOmitted = OMITTED_METHODS.has(method.name);
  return {
    logRequest(request: object) {
      if (!isOmitted) logger.info(`send ${description}`, filterSensitiveProperties(request));
    },
    logResponse(response: object) {
      if (isOmitted) return;
      const filtered = filterSensitiveProperties(response);
      if (Object.keys(filtered).length > 0) logger.info(`receive ${description}`, filtered);
      else logger.info(`receive ${description}`);
    },
    logError(error: unknown) {
      logger.error(`receive ${description}`, String(error));
    },
  };
}

function logSentMessages(requests: RpcInputStream<object>, methodLogger: MethodLogger): void {
  const send = requests.send.bind(requests);
  requests.send = (message) => {
    methodLogger.logRequest(message);
    return send(message);
  };
}

function logReceivedMessages(responses: RpcOutputStream, methodLogger: MethodLogger): void {
  responses.onMessage(methodLogger.logResponse);
  responses.onError(methodLogger.logError);
}
