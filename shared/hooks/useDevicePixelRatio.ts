import { useSyncExternalStore } from 'react';
import { watchPixelRatio } from '#shared/libs/pixelRatio';

/** The number of the screen's pixels to one pixel of the page, in each direction. */
export function useDevicePixelRatio(): number {
  return useSyncExternalStore(watchPixelRatio, () => devicePixelRatio);
}
