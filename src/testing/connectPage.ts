import type { Channel } from '#src/bridge/link/channel';
import { Link } from '#src/bridge/link/link';
import type { AcknowledgedStream } from '#src/bridge/link/messages';

/** A page as the main process sees it: its half of a real link, whose frames arrive a moment later. */
export function connectPage(streams: { [Name in AcknowledgedStream]?: (channel: Channel) => void }) {
  const page: Link = new Link(
    'page',
    { send: (frame) => queueMicrotask(() => node.receive(frame)) },
    { message() {}, channel() {} },
  );
  const node: Link = new Link(
    'node',
    { send: (frame) => queueMicrotask(() => page.receive(frame)) },
    { message() {}, channel: (name, _args, channel) => streams[name as AcknowledgedStream]?.(channel) },
  );
  return { page, close: () => node.close(new Error('The page was closed.')) };
}
