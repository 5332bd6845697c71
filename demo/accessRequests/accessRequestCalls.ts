import type { ITerminalService } from '#gen/varnek/lib/orvane/v1/terminal_service.grpc-server';
import { type Calls, leaveOut } from '../daemon/calls';

type Method =
  | 'listKubernetesResources'
  | 'getAccessRequests'
  | 'getAccessRequest'
  | 'deleteAccessRequest'
  | 'createAccessRequest'
  | 'reviewAccessRequest'
  | 'getRequestableRoles'
  | 'assumeRole'
  | 'promoteAccessRequest'
  | 'getSuggestedAccessLists';

/** The calls with which users ask for access; the demo leaves them out. */
export function makeAccessRequestCalls(calls: Calls): Pick<ITerminalService, Method> {
  return {
    listKubernetesResources: calls.unary(leaveOut),
    getAccessRequests: calls.unary(leaveOut),
    getAccessRequest: calls.unary(leaveOut),
    deleteAccessRequest: calls.unary(leaveOut),
    createAccessRequest: calls.unary(leaveOut),
    reviewAccessRequest: calls.unary(leaveOut),
    getRequestableRoles: calls.unary(leaveOut),
    assumeRole: calls.unary(leaveOut),
    promoteAccessRequest: calls.unary(leaveOut),
    getSuggestedAccessLists: calls.unary(leaveOut),
  };
}
