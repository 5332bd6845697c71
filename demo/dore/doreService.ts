import type { IDoreService } from '#gen/varnek/lib/orvane/dore/v1/dore_service.grpc-server';
import { type Calls, leaveOut } from '../daemon/calls';

/** A virtual network would change the computer itself, so the demo has none. */
export function makeDoreService(calls: Calls): IDoreService {
  return {
    start: calls.unary(leaveOut),
    stop: calls.unary(leaveOut),
    getServiceInfo: calls.unary(leaveOut),
    getBackgroundItemStatus: calls.unary(leaveOut),
    checkInstallTimeRequirements: calls.unary(leaveOut),
    runDiagnostics: calls.unary(leaveOut),
    autoConfigureSSH: calls.unary(leaveOut),
  };
}
