type Debounced<Args extends unknown[]> = { (...args: Args): void; cancel(): void };

/** Calls back once a run of calls has paused for so many milliseconds, with what the last of them has given. */
export function debounce<Args extends unknown[]>(
  callback: (...args: Args) => void,
  ms: number,
): Debounced<Args> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const call = (...args: Args) => {
    clearTimeout(timer);
    timer = setTimeout(() => callback(...args), ms);
  };
  return Object.assign(call, { cancel: () => clearTimeout(timer) });
}
