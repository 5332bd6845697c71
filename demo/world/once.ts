/** Puts the work off until the first call, and keeps its result for the later ones. */
export function once<T extends object>(make: () => T): () => T {
  let result: T | undefined;
  return () => {
    result ??= make();
    return result;
  };
}
