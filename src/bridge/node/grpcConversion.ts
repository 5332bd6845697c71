import { Metadata, type ServiceError, status } from '@grpc/grpc-js';
import type { MethodInfo, RpcMetadata } from '@protobuf-ts/runtime-rpc';
import type { RpcError } from '#common/rpcError';

/** The error of a call in the form that every process recognises. */
export function toRpcError(method: MethodInfo, error: ServiceError): Error & RpcError {
  return Object.assign(new Error(error.details || error.message), {
    name: 'RpcError' as const,
    code: status[error.code] ?? 'UNKNOWN',
    meta: error.metadata ? fromGrpcMetadata(error.metadata) : {},
    serviceName: method.service.typeName,
    methodName: method.name,
  });
}

export function toGrpcMetadata(meta: RpcMetadata = {}): Metadata {
  const metadata = new Metadata();
  for (const [key, values] of Object.entries(meta)) {
    for (const value of [values].flat()) metadata.add(key, value);
  }
  return metadata;
}

export function fromGrpcMetadata(metadata: Metadata): RpcMetadata {
  const keys = Object.keys(metadata.getMap());
  return Object.fromEntries(
    keys.map((key) => {
      const values = metadata.get(key).map(String);
      return [key, values.length === 1 ? (values[0] ?? '') : values];
    }),
  );
}
