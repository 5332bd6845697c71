import { Link } from '#src/bridge/link/link';
import type { AcknowledgedStreams, FromMainProcess, FromPage } from '#src/bridge/link/messages';
import { AwaitableSender } from '#src/bridge/node/awaitableSender';
import type { MainProcessHandlers } from '#src/bridge/node/mainProcessHandlers';

/** Returns the page's half of a real link to the main process's handlers. Its frames arrive a moment later. */
export function connectPage(streams: Partial<MainProcessHandlers['streams']>) {
  const page: Link<FromPage> = new Link(
    'page',
    { send: (frame) => deliverLater(frame, node) },
    { message() {}, channel() {} },
  );
  const node: Link<FromMainProcess> = new Link(
    'node',
    { send: (frame) => deliverLater(frame, page) },
    {
      message() {},
      channel: (name, _args, channel) =>
        streams[name as keyof AcknowledgedStreams]?.(new AwaitableSender<unknown>(channel)),
    },
  );
  return { page, close: () => node.close(new Error('The page was closed.')) };
}

/** Delivers a copy of the frame asynchronously, as a socket would. */
export function deliverLater(frame: Uint8Array, receiver: { receive(frame: Uint8Array): void }): void {
  const copy = frame.slice();
  queueMicrotask(() => receiver.receive(copy));
}
