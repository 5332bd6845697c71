import { AbortError } from '#common/error';

/** Passes after some milliseconds, and fails with an `AbortError` as soon as the signal fires. */
export function wait(ms: number, abortSignal?: AbortSignal): Promise<void> {
  return new Promise((resolve, reject) => {
    if (abortSignal?.aborted) return reject(new AbortError('Wait was aborted.'));

    const abort = () => {
      clearTimeout(timer);
      reject(new AbortError('Wait was aborted.'));
    };
    const timer = setTimeout(() => {
      abortSignal?.removeEventListener('abort', abort);
      resolve();
    }, ms);
    abortSignal?.addEventListener('abort', abort, { once: true });
  });
}

/** Ends only when the signal fires, with an `AbortError`: for a request that can't be made before more is known. */
export function waitForever(abortSignal: AbortSignal): Promise<never> {
  return new Promise((_, reject) => {
    const abort = () => reject(new AbortError('Wait was aborted.'));
    if (abortSignal.aborted) abort();
    else abortSignal.addEventListener('abort', abort, { once: true });
  });
}
