import { Client, type ClientUnaryCall, Metadata, type ServiceError, status } from '@grpc/grpc-js';
import type { JsonValue } from '@protobuf-ts/runtime';
import type { MethodInfo } from '@protobuf-ts/runtime-rpc';
import { ZeqdEventsService } from '#gen/varnek/lib/orvane/v1/zeqd_events_service';
import type { Journal } from './journal';
import type { Link } from './link';
import { RpcFailure } from './rpcFailure';

const readyWithinMs = 15_000;

/** The calls that the daemon makes to the application, at the address that the application gave last. */
export class Callbacks {
  readonly #journal: Journal;
  readonly #makeCredentials: Link['clientCredentials'];
  readonly #running = new Set<{ method: MethodInfo; call: ClientUnaryCall }>();
  #client: Client | undefined;

  constructor(journal: Journal, makeCredentials: Link['clientCredentials']) {
    this.#journal = journal;
    this.#makeCredentials = makeCredentials;
  }

  /** Points the callbacks at a new address; returns when it answers. */
  async connect(address: string): Promise<void> {
    const client = new Client(address, await this.#makeCredentials(), {
      'grpc.enable_http_proxy': 0,
      // Failed calls to the application's last window make a shared connection wait before it tries again.
      'grpc.use_local_subchannel_pool': 1,
    });
    await new Promise<void>((resolve, reject) => {
      client.waitForReady(Date.now() + readyWithinMs, (error) => {
        if (!error) return resolve();
        client.close();
        reject(new RpcFailure('UNAVAILABLE', `Nobody answers at ${address}: ${error.message}`));
      });
    });
    this.#client?.close();
    this.#client = client;
  }

  /** Makes a call with a request in its JSON form, and gives the answer in the same form. */
  async send(name: string, json: JsonValue, signal: AbortSignal): Promise<JsonValue> {
    const method = findCallback(name);
    const client = this.#client;
    if (!client)
      throw new RpcFailure('FAILED_PRECONDITION', 'The application has not given its address yet.');

    const request = method.I.fromJson(json);
    const entry = this.#journal.begin('sent', method.name, request);
    const response = await new Promise<object>((resolve, reject) => {
      const call = client.makeUnaryRequest(
        `/${ZeqdEventsService.typeName}/${method.name}`,
        (message: object) => Buffer.from(method.I.toBinary(message)),
        (bytes: Buffer): object => method.O.fromBinary(bytes),
        request,
        new Metadata(),
        (error: ServiceError | null, response?: object) => {
          this.#running.delete(running);
          entry.end(error ? status[error.code] : 'OK');
          if (response) resolve(response);
          else reject(new Error(error ? `${status[error.code]}: ${error.details}` : 'The answer is empty.'));
        },
      );
      const running = { method, call };
      this.#running.add(running);
      signal.addEventListener('abort', () => call.cancel());
    });
    return method.O.toJson(response);
  }

  /** Cancels every running call of a method, or of all methods, and tells how many there were. */
  cancel(name?: string): number {
    const method = name ? findCallback(name) : undefined;
    const calls = [...this.#running].filter((running) => !method || running.method === method);
    for (const { call } of calls) call.cancel();
    return calls.length;
  }
}

function findCallback(name: string): MethodInfo {
  const method = ZeqdEventsService.methods.find((method) => method.name.toLowerCase() === name.toLowerCase());
  if (method) return method;
  const names = ZeqdEventsService.methods.map((method) => method.name).join(', ');
  throw new RpcFailure('INVALID_ARGUMENT', `There is no callback "${name}". Choose one of ${names}.`);
}
