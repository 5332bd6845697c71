import { setTimeout as sleep } from 'node:timers/promises';
import type { RpcFailure } from './rpcFailure';

/** What becomes of a call: it waits, and then fails or gets another answer than the demo's own. */
type Fault = {
  waitSeconds: number;
  failure?: RpcFailure;
  /** A message of the method's own type. */
  answer?: object;
  /** Strikes every call until it is lifted, and not the next one alone. */
  lasts?: boolean;
};

/** The faults that were ordered for the calls of a method. */
export class Faults {
  readonly #ordered = new Map<string, Fault>();

  order(method: string, fault: Fault): void {
    this.#ordered.set(method, fault);
  }

  lift(method: string): void {
    this.#ordered.delete(method);
  }

  /** Lets a call run into the fault that waits for it, if there is one, and gives the answer that was ordered. */
  async strike(method: string, signal: AbortSignal): Promise<object | undefined> {
    const fault = this.#ordered.get(method);
    if (!fault) return undefined;

    if (!fault.lasts) this.#ordered.delete(method);
    await sleep(fault.waitSeconds * 1000, undefined, { signal });
    if (fault.failure) throw fault.failure;
    return fault.answer;
  }
}
