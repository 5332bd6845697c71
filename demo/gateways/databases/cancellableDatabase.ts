import { Worker } from 'node:worker_threads';
import { PGlite, type PGliteOptions } from '@electric-sql/pglite';

/**
 * A PostgreSQL that can be stopped in the middle of a query. A query keeps this thread busy to its end, so the order comes
 * from `queryCanceller.ts`, which runs in another one.
 */
export class CancellableDatabase extends PGlite {
  #isBusy = false;

  static async start(options: PGliteOptions): Promise<CancellableDatabase> {
    const database = new CancellableDatabase(options);
    await database.waitReady;
    Object.assign(globalThis, { cancelQuery: () => database.#cancelQuery() });
    new Worker(new URL('./queryCanceller.js', import.meta.url));
    return database;
  }

  override execProtocolRawSync(message: Uint8Array): Uint8Array {
    this.#isBusy = true;
    try {
      return super.execProtocolRawSync(message);
    } finally {
      this.#isBusy = false;
    }
  }

  /** Does what the signal does that stops a query of any other PostgreSQL. */
  #cancelQuery(): void {
    // The next query has done nothing.
    if (!this.#isBusy) return;
    const memory = this.Module.HEAP32;
    const find = (variable: string) => Number(Reflect.get(this.Module, variable)) / 4;
    memory[find('_QueryCancelPending')] = 1;
    memory[find('_InterruptPending')] = 1;
    // A query that sleeps looks only at the latch, which begins with its state.
    memory[(memory[find('_MyLatch')] ?? 0) / 4] = 1;
  }
}
