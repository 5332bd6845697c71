import { useEffect } from 'react';
import { announce } from '#design/announce';
import type { Attempt } from '#shared/libs/attempt';

/** Lets screen readers say that an action has succeeded whose result others see. Its error is an alert, which speaks. */
export function useAnnouncedSuccess({ status }: Attempt<unknown>, text: string): void {
  useEffect(() => {
    if (status === 'success') announce(text);
  }, [status, text]);
}
