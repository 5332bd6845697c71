/** Lets somebody follow the copy of one file. It ends with one call of the last two. */
export type FileTransferListeners = {
  /** A whole number from 0 to 100. */
  onProgress(listener: (percentage: number) => void): void;
  onComplete(listener: () => void): void;
  /** Also called when the transfer was aborted. */
  onError(listener: (error: unknown) => void): void;
};
