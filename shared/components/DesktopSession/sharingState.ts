/** Determines whether text may be copied between the clipboards. A permission is absent until it is known. */
export type ClipboardSharingState = {
  allowedByAcl: boolean;
  readState?: PermissionState;
  writeState?: PermissionState;
};

export type DirectorySharingState = { allowedByAcl: boolean };

export function clipboardSharingPossible({ allowedByAcl }: ClipboardSharingState): boolean {
  return allowedByAcl;
}

export function directorySharingPossible({ allowedByAcl }: DirectorySharingState): boolean {
  return allowedByAcl;
}

export function isSharingClipboard({ allowedByAcl, readState, writeState }: ClipboardSharingState): boolean {
  return allowedByAcl && readState === 'granted' && writeState === 'granted';
}

export function clipboardSharingMessage(state: ClipboardSharingState): string {
  if (!state.allowedByAcl) return 'Clipboard Sharing disabled by Varnek RBAC.';
  if (state.readState === 'denied' || state.writeState === 'denied') {
    return 'Clipboard Sharing disabled due to browser permissions.';
  }
  return isSharingClipboard(state) ? 'Clipboard Sharing enabled.' : 'Clipboard Sharing disabled.';
}

export function directorySharingMessage({ allowedByAcl }: DirectorySharingState): string {
  return allowedByAcl
    ? 'Share local directories with this Windows desktop.'
    : 'Directory Sharing disabled by Varnek RBAC.';
}

/** Whether to try to access this computer's clipboard now, even if the browser will ask the user first. */
export function sysClipboardGuard(state: ClipboardSharingState, direction: 'read' | 'write'): boolean {
  if (!state.allowedByAcl) return false;
  if ((direction === 'read' ? state.readState : state.writeState) === 'prompt') return true;
  return isSharingClipboard(state) && document.hasFocus();
}
