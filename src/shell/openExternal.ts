/** Opens a link in the system's browser; fails with a sentence for the user. */
export async function openExternal(_url: string): Promise<void> {
  throw new Error('not available');
}

/** Opens a file or directory with the program that the desktop has for it. */
export async function openPath(_path: string): Promise<void> {
  throw new Error('not available');
}
