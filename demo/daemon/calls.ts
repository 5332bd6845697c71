import type { handleBidiStreamingCall, handleUnaryCall, ServiceError } from '@grpc/grpc-js';
import type { Faults } from './faults';
import type { Journal } from './journal';
import { RpcFailure, toServiceError } from './rpcFailure';

/** The part of a call that is the same for every kind of it. */
type IncomingCall = { getPath(): string; on(event: 'cancelled', listener: () => void): unknown };

/** A conversation in which the application and the daemon send messages to each other. */
export type Conversation<Request, Response> = {
  requests: AsyncIterator<Request>;
  send: (response: Response) => void;
  signal: AbortSignal;
};

/** Turns plain asynchronous functions into handlers of a gRPC service, and keeps the journal and the faults. */
export class Calls {
  readonly #journal: Journal;
  readonly #faults: Faults;

  constructor(journal: Journal, faults: Faults) {
    this.#journal = journal;
    this.#faults = faults;
  }

  unary<Request, Response>(
    answer: (request: Request, signal: AbortSignal) => Response | Promise<Response>,
  ): handleUnaryCall<Request, Response> {
    return async (call, callback) => {
      try {
        callback(null, await this.#run(call, call.request, (signal) => answer(call.request, signal)));
      } catch (error) {
        callback(toServiceError(error));
      }
    };
  }

  conversation<Request, Response>(
    talk: (conversation: Conversation<Request, Response>) => Promise<void>,
  ): handleBidiStreamingCall<Request, Response> {
    return async (call) => {
      const send = (response: Response) => void call.write(response);
      try {
        await this.#run(call, undefined, (signal) =>
          talk({ requests: call[Symbol.asyncIterator](), send, signal }),
        );
        call.end();
      } catch (error) {
        call.emit('error', toServiceError(error));
      }
    };
  }

  /** Answers a unary call that the demo leaves out. */
  readonly leftOut = (call: IncomingCall, callback: (error: ServiceError) => void): void => {
    callback(this.#refuse(call));
  };

  /** Answers a stream that the demo leaves out. */
  readonly leftOutStream = (
    call: IncomingCall & { emit(event: 'error', error: ServiceError): unknown },
  ): void => {
    call.emit('error', this.#refuse(call));
  };

  #refuse(call: IncomingCall): ServiceError {
    const method = methodOf(call);
    this.#journal.begin('received', method, undefined)('UNIMPLEMENTED');
    return toServiceError(new RpcFailure('UNIMPLEMENTED', `The demo zeq leaves out ${method}.`));
  }

  async #run<Result>(
    call: IncomingCall,
    request: unknown,
    work: (signal: AbortSignal) => Result | Promise<Result>,
  ): Promise<Result> {
    const method = methodOf(call);
    const end = this.#journal.begin('received', method, request);
    const cancellation = new AbortController();
    call.on('cancelled', () => cancellation.abort());
    try {
      await this.#faults.strike(method, cancellation.signal);
      const result = await work(cancellation.signal);
      end('OK');
      return result;
    } catch (error) {
      const failure = cancellation.signal.aborted
        ? new RpcFailure('CANCELLED', 'The call was cancelled.')
        : error;
      end(failure instanceof RpcFailure ? failure.status : 'INTERNAL');
      throw failure;
    }
  }
}

function methodOf(call: IncomingCall): string {
  return call.getPath().split('/').at(-1) ?? '';
}
