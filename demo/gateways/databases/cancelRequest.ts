const length = 16;
const code = 80877102;

/** PostgreSQL clients send this on a separate connection to cancel a query. The demo cancels whichever is running. */
export function makeCancelRequest(): Buffer {
  const request = Buffer.alloc(length);
  request.writeInt32BE(length, 0);
  request.writeInt32BE(code, 4);
  return request;
}

export function isCancelRequest(packet: Buffer): boolean {
  return packet.length === length && packet.readInt32BE(0) === length && packet.readInt32BE(4) === code;
}
