import { EventSource } from '#common/eventSource';

/** Lets somebody follow the copy of one file. It ends with one call of the last two. */
export type FileTransferListeners = {
  /** A whole number from 0 to 100. */
  onProgress(listener: (percentage: number) => void): void;
  onComplete(listener: () => void): void;
  /** Also called when the transfer was aborted. */
  onError(listener: (error: unknown) => void): void;
};

/** The listeners of a copy, and what its maker tells them. Whoever listens later hears only of what is still to come. */
export function createFileTransferEventsEmitter(): FileTransferListeners & {
  emitProgress(percentage: number): void;
  emitComplete(): void;
  emitError(error: unknown): void;
} {
  const progress = new EventSource<[percentage: number]>();
  const complete = new EventSource();
  const failure = new EventSource<[error: unknown]>();
  return {
    onProgress: progress.subscribe,
    onComplete: complete.subscribe,
    onError: failure.subscribe,
    emitProgress: (percentage) => progress.emit(percentage),
    emitComplete: () => complete.emit(),
    emitError: (error) => failure.emit(error),
  };
}
