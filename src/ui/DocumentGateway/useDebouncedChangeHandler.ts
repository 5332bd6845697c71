import { type ChangeEvent, useCallback, useEffect, useRef } from 'react';

/** Every new port restarts the proxy, so the user gets time to finish the number. */
export function useDebouncedPortChangeHandler(changePort: (port: string) => void) {
  return useDebouncedChangeHandler(changePort, 1000);
}

/** Hands a field's text over once the user has paused. A field that holds something that can't be says so instead. */
export function useDebouncedChangeHandler(change: (text: string) => void, pauseMs: number) {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);

  return useCallback(
    ({ currentTarget: field }: ChangeEvent<HTMLInputElement>) => {
      clearTimeout(timer.current);
      timer.current = setTimeout(() => {
        if (field.reportValidity()) change(field.value);
      }, pauseMs);
    },
    [change, pauseMs],
  );
}
