import type { PtyEventExit } from '#gen/varnek/web/orvane/ptyhost/v1/pty_host_service';

/**
 * Whether the user meant to leave, so that the tab can close. Where a signal ended the program its last output tells
 * why, and its code is 0 all the same.
 */
export function isIntendedExit({ exitCode, signal, lastInputWasCtrlD }: PtyEventExit): boolean {
  return lastInputWasCtrlD || (exitCode === 0 && !signal);
}
