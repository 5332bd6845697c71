import { assertUnreachable } from '#common/error';
import { terminalServiceDefinition } from '#gen/varnek/lib/orvane/v1/terminal_service.grpc-server';
import type { ControlHandler } from '../control/controlServer';
import type { OrderedFailure } from '../control/protocol';
import { feedbackMethod } from '../feedback/feedbackEndpoint';
import type { Callbacks } from './callbacks';
import type { Faults } from './faults';
import type { HeadlessLogins } from './headlessLogins';
import type { Journal } from './journal';
import { isStatusName, RpcFailure } from './rpcFailure';
import type { SignOns } from './signOns';
import type { Touches } from './touches';

type Parts = {
  callbacks: Callbacks;
  faults: Faults;
  journal: Journal;
  headlessLogins: HeadlessLogins;
  signOns: SignOns;
  touches: Touches;
};

/** Carries out what `zeq demo` asks of the daemon. */
export function makeControlHandler({
  callbacks,
  faults,
  headlessLogins,
  journal,
  signOns,
  touches,
}: Parts): ControlHandler {
  return async (request, signal) => {
    switch (request.kind) {
      case 'orderFault':
        faults.order(requireMethod(request.method), {
          waitSeconds: request.waitSeconds,
          failure: request.failure && makeFailure(request.failure),
          lasts: request.lasts,
        });
        return null;
      case 'liftFault':
        faults.lift(requireMethod(request.method));
        return null;
      case 'sendCallback':
        return await callbacks.send(request.callback, request.request, signal);
      case 'cancelCallbacks':
        return callbacks.cancel(request.callback);
      case 'finishSignOn':
        return signOns.finish(request.user);
      case 'refuseSignOn':
        return signOns.refuse();
      case 'finishTouches':
        return touches.finish();
      case 'requestHeadlessLogin':
        return await headlessLogins.request(request.id, request.profileName, signal);
      case 'readJournal':
        return journal.entries;
      default:
        return assertUnreachable(request);
    }
  };
}

function requireMethod(name: string): string {
  const methods = Object.values(terminalServiceDefinition).map((method) => method.originalName);
  if (![...methods, feedbackMethod].includes(name)) throw new Error(`The daemon has no method "${name}".`);
  return name;
}

function makeFailure({ status, message, ...options }: OrderedFailure): RpcFailure {
  if (!isStatusName(status)) throw new Error(`"${status}" is not a gRPC status that a call can fail with.`);
  return new RpcFailure(status, message, options);
}
