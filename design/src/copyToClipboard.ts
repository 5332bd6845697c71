/**
 * Writes a text to the clipboard and tells whether that worked. Where the system refuses, the user gets a prompt
 * from which the text can be copied by hand.
 */
export async function copyToClipboard(textToCopy: string): Promise<boolean> {
  try {
    await navigator.clipboard.writeText(textToCopy);
    return true;
  } catch (error) {
    const reason = error instanceof Error ? error.message : String(error);
    window.prompt(`Cannot copy to clipboard. Use Ctrl/Cmd + C.\n${reason}`, textToCopy);
    return false;
  }
}
