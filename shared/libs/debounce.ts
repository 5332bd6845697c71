type Debounced = { (): void; cancel(): void };

/** Calls back once a run of calls has paused for so many milliseconds. */
export function debounce(callback: () => void, ms: number): Debounced {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const call = () => {
    clearTimeout(timer);
    timer = setTimeout(callback, ms);
  };
  return Object.assign(call, { cancel: () => clearTimeout(timer) });
}
