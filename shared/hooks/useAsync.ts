import { type Dispatch, type SetStateAction, useCallback, useEffect, useRef, useState } from 'react';
import { type Attempt, makeEmptyAttempt } from '#shared/libs/attempt';

/** What became of a run: its result or its error. */
export type Outcome<Data> = [data: Data, error: undefined] | [data: undefined, error: unknown];

/** The error of a run whose view has gone, or has started another run since. */
export class CanceledError extends Error {
  override readonly name = 'CanceledError';

  constructor(
    /** The run itself, which goes on. */
    readonly stalePromise: Promise<unknown>,
  ) {
    super('Ignored response from stale useAsync request');
  }
}

/**
 * Shows an operation's progress. Only the newest run of a view that is still there changes the attempt; `run` itself
 * never fails. Pass the same function as long as its inputs are the same.
 */
export function useAsync<Args extends unknown[], Data>(
  operation: (...args: Args) => Promise<Data>,
): [
  attempt: Attempt<Data>,
  run: (...args: Args) => Promise<Outcome<Data>>,
  setAttempt: Dispatch<SetStateAction<Attempt<Data>>>,
] {
  const [attempt, setAttempt] = useState<Attempt<Data>>(makeEmptyAttempt);
  const isMounted = useIsMounted();
  const newest = useRef<Promise<Data>>(undefined);

  const run = useCallback(
    async (...args: Args): Promise<Outcome<Data>> => {
      setAttempt(({ data, statusText }) => ({ status: 'processing', data, statusText }));
      const promise = operation(...args);
      newest.current = promise;
      const isStale = () => !isMounted() || newest.current !== promise;
      try {
        const data = await promise;
        if (isStale()) return [undefined, new CanceledError(promise)];
        setAttempt(({ statusText }) => ({ status: 'success', data, statusText }));
        return [data, undefined];
      } catch (error) {
        if (isStale()) return [undefined, new CanceledError(promise)];
        setAttempt({ status: 'error', error, statusText: messageOf(error) });
        return [undefined, error];
      }
    },
    [operation, isMounted],
  );
  return [attempt, run, setAttempt];
}

/** Gives a function that tells whether the view is on screen. */
export function useIsMounted(): () => boolean {
  const isMounted = useRef(false);
  useEffect(() => {
    isMounted.current = true;
    return () => {
      isMounted.current = false;
    };
  }, []);
  return useCallback(() => isMounted.current, []);
}

function messageOf(error: unknown): string | undefined {
  return typeof error === 'object' && error !== null && 'message' in error
    ? String(error.message)
    : undefined;
}
