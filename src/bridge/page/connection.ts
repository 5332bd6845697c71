import { Link, type LinkHandler } from '../link/link';
import { PAGE_SECRET_NAME } from '../link/pageSecret';

/** Opens the page's one connection to the main process. What is sent before it is open waits. */
export function connect(handler: LinkHandler): Link {
  const socket = new WebSocket(`ws://${location.host}/`, takeSecret());
  socket.binaryType = 'arraybuffer';
  const waiting: Uint8Array<ArrayBuffer>[] = [];

  const link = new Link(
    'page',
    {
      send(frame) {
        if (socket.readyState === WebSocket.CONNECTING) waiting.push(frame);
        else socket.send(frame);
      },
    },
    handler,
  );
  socket.onopen = () => {
    for (const frame of waiting.splice(0)) socket.send(frame);
  };
  socket.onmessage = ({ data }: MessageEvent<ArrayBuffer>) => link.receive(new Uint8Array(data));
  socket.onclose = () => link.close(new Error('The connection to the main process was closed.'));
  return link;
}

/** Takes the secret out of the reach of scripts that run later. */
function takeSecret(): string {
  const secret = Reflect.get(globalThis, PAGE_SECRET_NAME);
  Reflect.deleteProperty(globalThis, PAGE_SECRET_NAME);
  return String(secret);
}
