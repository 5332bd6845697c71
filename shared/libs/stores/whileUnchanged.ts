import type { ImmutableStore } from './immutableStore';

/** Runs an operation that loses its point when the selected part of the store changes. Its signal fires then. */
export async function whileUnchanged<State, Result>(
  store: ImmutableStore<State>,
  selector: (state: State) => unknown,
  run: (signal: AbortSignal) => Promise<Result>,
): Promise<Result> {
  const change = new AbortController();
  const unsubscribe = store.subscribeWithSelector(selector, () => change.abort());
  try {
    return await run(change.signal);
  } finally {
    unsubscribe();
  }
}
