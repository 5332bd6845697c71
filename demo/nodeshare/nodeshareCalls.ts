import type { ITerminalService } from '#gen/varnek/lib/orvane/v1/terminal_service.grpc-server';
import { type Calls, leaveOut } from '../daemon/calls';
import { RpcFailure } from '../daemon/rpcFailure';

type Method =
  | 'createNodeshareRole'
  | 'createNodeshareNodeToken'
  | 'waitForNodeshareNodeJoin'
  | 'deleteNodeshareNode'
  | 'getNodeshareNodeName';

/** The calls with which this computer becomes a node of a cluster; the demo takes none. */
export function makeNodeshareCalls(calls: Calls): Pick<ITerminalService, Method> {
  return {
    createNodeshareRole: calls.unary(leaveOut),
    createNodeshareNodeToken: calls.unary(leaveOut),
    waitForNodeshareNodeJoin: calls.unary(leaveOut),
    deleteNodeshareNode: calls.unary(leaveOut),
    getNodeshareNodeName: calls.unary(() => {
      throw new RpcFailure('NOT_FOUND', 'This computer is not a node of the cluster.');
    }),
  };
}
