import type {
  handleBidiStreamingCall,
  handleServerStreamingCall,
  handleUnaryCall,
  ServiceError,
} from '@grpc/grpc-js';
import type { Faults } from './faults';
import type { Journal } from './journal';
import { RpcFailure, toServiceError } from './rpcFailure';

/** The part of a call that is the same for every kind of it. */
type IncomingCall = { getPath(): string; on(event: 'cancelled', listener: () => void): unknown };

type Send<Response> = (response: Response) => void;

/** A conversation in which the application and the daemon send messages to each other. */
export type Conversation<Request, Response> = {
  requests: AsyncIterator<Request>;
  send: Send<Response>;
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

  /** For one request that is answered by a series of messages. */
  stream<Request, Response>(
    answer: (request: Request, send: Send<Response>, signal: AbortSignal) => Promise<void>,
  ): handleServerStreamingCall<Request, Response> {
    return (call) =>
      this.#answerInSteps(call, call.request, (signal) =>
        answer(call.request, (response) => call.write(response), signal),
      );
  }

  conversation<Request, Response>(
    talk: (conversation: Conversation<Request, Response>) => Promise<void>,
  ): handleBidiStreamingCall<Request, Response> {
    return (call) =>
      this.#answerInSteps(call, undefined, (signal) =>
        talk({ requests: call[Symbol.asyncIterator](), send: (response) => call.write(response), signal }),
      );
  }

  async #answerInSteps(
    call: IncomingCall & { end(): unknown; emit(event: 'error', error: ServiceError): unknown },
    request: unknown,
    work: (signal: AbortSignal) => Promise<void>,
  ): Promise<void> {
    try {
      await this.#run(call, request, work);
      call.end();
    } catch (error) {
      call.emit('error', toServiceError(error));
    }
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

/** Stands for whatever the demo does not play yet. */
export function leaveOut(): never {
  throw new RpcFailure('UNIMPLEMENTED', 'The demo clusters leave this out. A real cluster is needed for it.');
}

function methodOf(call: IncomingCall): string {
  return call.getPath().split('/').at(-1) ?? '';
}
