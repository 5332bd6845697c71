import type { Frame } from './codec/desktopCodec';

/** Carries whole frames to and from a desktop. Each `on…` returns the function that removes the callback. */
export interface RimoTransport {
  /** The desktop is slowed down while promises that the callback returned are pending. */
  onMessage(callback: (frame: Uint8Array) => Promise<void>): () => void;
  onError(callback: (error: unknown) => void): () => void;
  onComplete(callback: () => void): () => void;
  send(frame: Frame): void;
}
