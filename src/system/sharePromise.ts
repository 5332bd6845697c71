/** Lets an operation run once at a time: whoever asks for it during a run waits for the end of that one. */
export function sharePromise<Result>(operation: () => Promise<Result>): () => Promise<Result> {
  let pending: Promise<Result> | undefined;
  return () => {
    pending ??= operation().finally(() => {
      pending = undefined;
    });
    return pending;
  };
}
