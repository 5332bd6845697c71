import type { RimoTransport } from '#shared/libs/rimo/rimoTransport';
import type { ZeqdClient } from '#src/bridge/page/bridgeGlobals';
import type { DesktopTarget } from './desktopTarget';

/** Opens the daemon's stream to a desktop. Each of its messages but the first carries one frame. */
export function openDesktopStream(
  zeqd: ZeqdClient,
  { desktopUri, login }: DesktopTarget,
  signal: AbortSignal,
): RimoTransport {
  const { requests, responses } = zeqd.connectToDesktop({ abort: signal });
  requests.send({ data: new Uint8Array(), targetDesktop: { desktopUri, login } });
  return {
    onMessage: (callback) => responses.onMessage(({ data }) => callback(data)),
    onError: responses.onError,
    onComplete: responses.onComplete,
    send: (data) => requests.send({ data }),
  };
}
