/** The proxy's host and port in what the user typed, which may be the address of a page of its web interface. */
export function parseClusterProxyWebAddr(address: string): string {
  return /^https?:\/\//i.test(address) ? new URL(address).host : address;
}
