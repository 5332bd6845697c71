import { keyframes } from '@emotion/react';

export const rotate360 = keyframes({
  from: { transform: 'rotate(0deg)' },
  to: { transform: 'rotate(360deg)' },
});

export const blink = keyframes({ '0%, 100%': { opacity: 1 }, '50%': { opacity: 0 } });

/** Fades out from whatever opacity the element has. */
export const disappear = keyframes({ to: { opacity: 0 } });
