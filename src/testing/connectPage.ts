import { Link } from '#src/bridge/link/link';
import type { AcknowledgedStreams, FromMainProcess, FromPage } from '#src/bridge/link/messages';
import { AwaitableSender } from '#src/bridge/node/awaitableSender';
import type { MainProcessHandlers } from '#src/bridge/node/mainProcessHandlers';

/** A page as the main process sees it: its half of a real link, whose frames arrive a moment later. */
export function connectPage(streams: Partial<MainProcessHandlers['streams']>) {
  const page: Link<FromPage> = new Link(
    'page',
    { send: (frame) => queueMicrotask(() => node.receive(frame)) },
    { message() {}, channel() {} },
  );
  const node: Link<FromMainProcess> = new Link(
    'node',
    { send: (frame) => queueMicrotask(() => page.receive(frame)) },
    {
      message() {},
      channel: (name, _args, channel) =>
        streams[name as keyof AcknowledgedStreams]?.(new AwaitableSender<unknown>(channel)),
    },
  );
  return { page, close: () => node.close(new Error('The page was closed.')) };
}
