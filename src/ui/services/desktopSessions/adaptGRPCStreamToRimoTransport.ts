import type { LogSink } from '#common/logger';
import type { RimoTransport } from '#shared/libs/rimo/rimoTransport';
import type { ZeqdClient } from '#src/bridge/page/bridgeGlobals';
import type { DesktopTarget } from './desktopTarget';

/** The daemon takes messages of 4 MB, and ends a stream over a larger one. What wraps the frame needs a little. */
const MAX_FRAME_BYTES = 4 * 1024 * 1024 - 1024;

/** Tells a new stream of the daemon which desktop it leads to. Each of its later messages carries one frame. */
export function adaptGRPCStreamToRimoTransport(
  { requests, responses }: ReturnType<ZeqdClient['connectToDesktop']>,
  { desktopUri, login }: DesktopTarget,
  logger: LogSink,
): RimoTransport {
  requests.send({ data: new Uint8Array(), targetDesktop: { desktopUri, login } });
  return {
    onMessage: (callback) => responses.onMessage(({ data }) => callback(data)),
    onError: responses.onError,
    onComplete: responses.onComplete,
    send(data) {
      if (data.length > MAX_FRAME_BYTES) {
        // A user who copies a long text in another program doesn't think of the desktop.
        logger.warn(`Left out a message of ${data.length} bytes, which is too large for the daemon`);
        return;
      }
      requests.send({ data });
    },
  };
}
