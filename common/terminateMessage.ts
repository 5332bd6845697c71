/** With this message over its channel the main process asks a child to end. */
export const TERMINATE_MESSAGE = 'TERMINATE_MESSAGE';
