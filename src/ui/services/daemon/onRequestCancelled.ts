/** Runs the callback once the daemon no longer waits for the answer, also when that has happened already. */
export type OnRequestCancelled = (callback: () => void) => void;
