import { once } from 'node:events';
import { connect, type Socket } from 'node:net';

/** Numbers of the X protocol. */
const requests = { changeWindowAttributes: 2, internAtom: 16, changeProperty: 18 };
const clientMessage = 33;
const eventMask = 0x800;
const substructureNotify = 0x80000;
const atomType = 4;

/**
 * Minimises the windows of a virtual display when they ask for it, as a window manager does. These few messages of the X
 * protocol spare the tests a program that would have to be installed.
 */
export async function minimizeOnDemand(display: string): Promise<{ disconnect(): void }> {
  const socket = connect(`/tmp/.X11-unix/X${display.slice(1)}`);
  // Little-endian numbers, version 11, no password.
  socket.write(Buffer.from([0x6c, 0, 11, 0, 0, 0, 0, 0, 0, 0, 0, 0]));
  const greeting = await read(socket, 8);
  const root = getRootWindow(await read(socket, greeting.readUInt16LE(6) * 4));
  const stateRequest = await getAtom(socket, 'WM_CHANGE_STATE');
  const state = await getAtom(socket, '_NET_WM_STATE');
  const minimized = await getAtom(socket, '_NET_WM_STATE_HIDDEN');

  socket.on('readable', () => {
    for (let event: Buffer | null = socket.read(32); event; event = socket.read(32)) {
      // The highest bit only says that a program has sent the event.
      const isMessage = (event.readUInt8() & 0x7f) === clientMessage;
      const [window, type] = [event.readUInt32LE(4), event.readUInt32LE(8)];
      if (isMessage && type === stateRequest)
        send(socket, requests.changeProperty, window, state, atomType, 32, 1, minimized);
    }
  });
  send(socket, requests.changeWindowAttributes, root, eventMask, substructureNotify);
  return { disconnect: () => socket.destroy() };
}

function getRootWindow(screens: Buffer): number {
  const [vendorLength, formatCount] = [screens.readUInt16LE(16), screens.readUInt8(21)];
  return screens.readUInt32LE(32 + Math.ceil(vendorLength / 4) * 4 + formatCount * 8);
}

/** The X atom of a name. */
async function getAtom(socket: Socket, name: string): Promise<number> {
  const padded = Buffer.from(name.padEnd(Math.ceil(name.length / 4) * 4));
  const words = Array.from({ length: padded.length / 4 }, (_, index) => padded.readUInt32LE(index * 4));
  send(socket, requests.internAtom, name.length, ...words);
  return (await read(socket, 32)).readUInt32LE(8);
}

function send(socket: Socket, request: number, ...words: number[]): void {
  const lengthInWords = words.length + 1;
  socket.write(new Uint8Array(new Uint32Array([request | (lengthInWords << 16), ...words]).buffer));
}

async function read(socket: Socket, length: number): Promise<Buffer> {
  for (;;) {
    const bytes: Buffer | null = socket.read(length);
    if (bytes) return bytes;
    await once(socket, 'readable');
  }
}
