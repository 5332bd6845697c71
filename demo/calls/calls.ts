import type {
  handleBidiStreamingCall,
  handleServerStreamingCall,
  handleUnaryCall,
  ServerDuplexStream,
  ServiceError,
} from '@grpc/grpc-js';
import type { Faults } from './faults';
import type { Journal, RunningEntry } from './journal';
import { RpcFailure, toRpcFailure, toServiceError } from './rpcFailure';

/** The part of a call that is the same for every kind of it. */
type IncomingCall = { getPath(): string; on(event: 'cancelled', listener: () => void): unknown };

type Send<Response, Result = void> = (response: Response) => Result;

/** A conversation in which the application and the daemon send messages to each other. */
export type Conversation<Request, Response> = {
  requests: AsyncIterator<Request, undefined>;
  /** Settles when the application takes more, for whoever has a lot to say. */
  send: Send<Response, Promise<void>>;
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
        callback(null, await this.#runCall(call, [call.request], (signal) => answer(call.request, signal)));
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
      this.#answerInSteps(call, [call.request], (signal) =>
        answer(call.request, (response) => call.write(response), signal),
      );
  }

  conversation<Request, Response>(
    talk: (conversation: Conversation<Request, Response>) => Promise<void>,
  ): handleBidiStreamingCall<Request, Response> {
    return (call) =>
      this.#answerInSteps(call, [], (signal, entry) =>
        talk({ requests: listen(call, entry), send: writeAtPaceOf(call), signal }),
      );
  }

  async #answerInSteps(
    call: IncomingCall & { end(): unknown; emit(event: 'error', error: ServiceError): unknown },
    requests: unknown[],
    work: (signal: AbortSignal, entry: RunningEntry) => Promise<void>,
  ): Promise<void> {
    try {
      await this.#runCall(call, requests, work);
      call.end();
    } catch (error) {
      call.emit('error', toServiceError(error));
    }
  }

  #runCall<Result>(
    call: IncomingCall,
    requests: unknown[],
    work: (signal: AbortSignal, entry: RunningEntry) => Result | Promise<Result>,
  ): Promise<Result> {
    const cancellation = new AbortController();
    call.on('cancelled', () => cancellation.abort());
    return this.run(methodOf(call), requests, cancellation.signal, (entry) =>
      work(cancellation.signal, entry),
    );
  }

  /** Does the work of one call, however it came here; the signal fires when the caller gives up. */
  async run<Result>(
    method: string,
    requests: unknown[],
    signal: AbortSignal,
    work: (entry: RunningEntry) => Result | Promise<Result>,
  ): Promise<Result> {
    const entry = this.#journal.begin('received', method, ...requests);
    try {
      const orderedAnswer = await this.#faults.strike(method, signal);
      // An ordered answer was made as a message of this very method.
      const result = (orderedAnswer as Result | undefined) ?? (await work(entry));
      entry.end('OK');
      return result;
    } catch (error) {
      const failure = signal.aborted
        ? new RpcFailure('CANCELLED', 'The call was cancelled.')
        : toRpcFailure(error);
      entry.end(failure.status);
      throw failure;
    }
  }
}

/** Gives the messages of a conversation as they come. */
async function* listen<Request>(
  call: ServerDuplexStream<Request, unknown>,
  entry: RunningEntry,
): AsyncGenerator<Request, undefined> {
  // Otherwise the stream is destroyed after the last message, and the call never ends.
  for await (const request of call.iterator({ destroyOnReturn: false })) {
    entry.addRequest(request);
    yield request;
  }
}

/** Writes at once. What comes too fast waits together for the application to catch up, or for the call's end. */
function writeAtPaceOf<Response>(call: ServerDuplexStream<unknown, Response>): Send<Response, Promise<void>> {
  let caughtUp = Promise.resolve();
  let isFull = false;
  return (response) => {
    if (!call.write(response) && !isFull) {
      isFull = true;
      caughtUp = new Promise((resolve) => {
        const settle = () => {
          isFull = false;
          call.off('drain', settle).off('close', settle);
          resolve();
        };
        call.on('drain', settle).on('close', settle);
      });
    }
    return caughtUp;
  };
}

/** Stands for whatever the demo does not play yet. */
export function leaveOut(): never {
  throw new RpcFailure('UNIMPLEMENTED', 'The demo clusters leave this out. A real cluster is needed for it.');
}

function methodOf(call: IncomingCall): string {
  return call.getPath().split('/').at(-1) ?? '';
}
