import type { MethodInfo, RpcMetadata, ServiceInfo } from '@protobuf-ts/runtime-rpc';

/**
 * How a gRPC call crosses the link: a channel of this name, opened with these arguments. Its data are the messages
 * in their protobuf encoding, untouched by the main process; its result is how the call ended.
 */
export const SERVICE_CALL = 'service-call';

export type ServiceCallArgs = {
  /** The service's full name, and the method as its schema names it. */
  service: string;
  method: string;
  meta?: RpcMetadata;
  /** Milliseconds from now. */
  timeout?: number;
  /** Wait for the server to listen instead of failing at once. */
  waitForReady?: boolean;
};

export type ServiceCallEnd = {
  headers: RpcMetadata;
  trailers: RpcMetadata;
};

export function getMethod(service: ServiceInfo, name: string): MethodInfo {
  const method = service.methods.find((candidate) => candidate.name === name);
  if (!method) throw new Error(`${service.typeName} has no method ${name}.`);
  return method;
}
