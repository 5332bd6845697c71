/** The main process hands addresses that it trusts to the system's browser. */
export function openInBrowser(url: string): void {
  window.open(url, '_blank', 'noreferrer,noopener');
}
