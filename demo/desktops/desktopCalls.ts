import type { ITerminalService } from '#gen/varnek/lib/orvane/v1/terminal_service.grpc-server';
import { type Calls, leaveOut } from '../daemon/calls';

type Method = 'connectToDesktop' | 'setSharedDirectoryForDesktopSession';

/** The calls for Windows desktops; the demo leaves them out. */
export function makeDesktopCalls(calls: Calls): Pick<ITerminalService, Method> {
  return {
    connectToDesktop: calls.conversation(leaveOut),
    setSharedDirectoryForDesktopSession: calls.unary(leaveOut),
  };
}
