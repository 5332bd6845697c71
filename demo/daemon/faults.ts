import { setTimeout as sleep } from 'node:timers/promises';
import type { RpcFailure } from './rpcFailure';

/** What goes wrong with a call: it waits, or fails, or both in this order. */
export type Fault = {
  waitSeconds: number;
  failure?: RpcFailure;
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

  /** Lets a call run into the fault that waits for it, if there is one. */
  async strike(method: string, signal: AbortSignal): Promise<void> {
    const fault = this.#ordered.get(method);
    if (!fault) return;

    if (!fault.lasts) this.#ordered.delete(method);
    await sleep(fault.waitSeconds * 1000, undefined, { signal });
    if (fault.failure) throw fault.failure;
  }
}
