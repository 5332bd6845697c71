import type { MethodInfo, RpcMetadata, ServiceInfo } from '@protobuf-ts/runtime-rpc';

/** A gRPC call of the page. Its messages pass through the main process untouched. */
export type ServiceCallArgs = {
  /** The service's full name, and the method as its schema names it. */
  service: string;
  method: string;
  meta?: RpcMetadata;
  /** Milliseconds from now. */
  timeout?: number;
};

/** How a call that succeeded has ended. */
export type ServiceCallEnd = {
  headers: RpcMetadata;
  trailers: RpcMetadata;
};

export function getMethod(service: ServiceInfo, name: string): MethodInfo {
  const method = service.methods.find((candidate) => candidate.name === name);
  if (!method) throw new Error(`${service.typeName} has no method ${name}.`);
  return method;
}
