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
