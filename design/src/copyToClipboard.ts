/**
 * Writes a text to the clipboard and tells whether that worked. Where the system refuses, the user gets a prompt
 * from which the text can be copied by hand, or where there are no prompts an alert.
 */
export async function copyToClipboard(textToCopy: string): Promise<boolean> {
  try {
    await navigator.clipboard.writeText(textToCopy);
    return true;
  } catch (error) {
    const reason = error instanceof Error ? error.message : String(error);
    const message = `Cannot copy to clipboard. Use Ctrl/Cmd + C.\n${reason}`;
    try {
      window.prompt(message, textToCopy);
    } catch {
      window.alert(message);
    }
    return false;
  }
}
