/** The main process sends this message to the pty host to make it end. */
export const TERMINATE_MESSAGE = 'TERMINATE_MESSAGE';
