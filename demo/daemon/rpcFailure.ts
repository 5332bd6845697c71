import { Metadata, type ServiceError, status } from '@grpc/grpc-js';
import { getErrorMessage } from '#common/error';

export type StatusName = Exclude<keyof typeof status, 'OK'>;

export type FailureOptions = { metadata?: Record<string, string>; resolvableWithRelogin?: boolean };

/** A call that ends with a status other than OK. */
export class RpcFailure extends Error {
  override readonly name = 'RpcFailure';

  constructor(
    readonly status: StatusName,
    message: string,
    readonly options: FailureOptions = {},
  ) {
    super(message);
  }
}

export function isStatusName(name: string): name is StatusName {
  return name !== 'OK' && name in status && Number.isNaN(Number(name));
}

/** Turns any thrown value into what gRPC sends; what nobody foresaw becomes the status INTERNAL. */
export function toServiceError(error: unknown): ServiceError {
  const failure = error instanceof RpcFailure ? error : new RpcFailure('INTERNAL', getErrorMessage(error));
  const metadata = new Metadata();
  for (const [key, value] of Object.entries(failure.options.metadata ?? {})) metadata.set(key, value);
  if (failure.options.resolvableWithRelogin) metadata.set('is-resolvable-with-relogin', 'true');
  return Object.assign(failure, { code: status[failure.status], details: failure.message, metadata });
}
