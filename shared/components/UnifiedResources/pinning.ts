import type { Attempt } from '#shared/libs/attempt';

/**
 * Reads and stores the keys of the pinned resources (`generateUnifiedResourceKey`). A new getter is called at once: make
 * one only when the pins may have changed elsewhere.
 */
export interface PinningConfig {
  kind: 'supported';
  /** Settles when the stored pins are known. Nothing can be pinned before, or after a failure. */
  getClusterPinnedResources(): Promise<string[] | undefined>;
  /** Takes the complete new list, and gives the one that is stored now. */
  updateClusterPinnedResources(keys: string[]): Promise<string[]>;
}

export enum PinningSupport {
  Supported = 'Supported',
  /** Pins show, but can't be changed now. */
  Disabled = 'Disabled',
}

/** Pins are always stored as a whole: before the stored ones are known, or have changed, a new list would remove some. */
export function getResourcePinningSupport(
  _kind: PinningConfig['kind'],
  readAttempt: Attempt<unknown>,
  updateAttempt: Attempt<unknown>,
): PinningSupport {
  const isKnown = readAttempt.data !== undefined;
  return isKnown && updateAttempt.status !== 'processing'
    ? PinningSupport.Supported
    : PinningSupport.Disabled;
}
