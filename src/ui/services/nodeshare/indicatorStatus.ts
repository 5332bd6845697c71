import type { Attempt } from '#shared/libs/attempt';
import { getCurrentAction, isConfigured, type NodeshareAgentState } from './agentState';

/** How an agent fares at a glance. */
export type AgentIndicatorStatus = Attempt<unknown>['status'] | 'not-configured';

export function getIndicatorStatus(state: NodeshareAgentState): AgentIndicatorStatus {
  if (state.isAgentConfiguredAttempt.status === 'error') return 'error';
  if (!isConfigured(state)) return 'not-configured';
  const action = getCurrentAction(state);
  switch (action.kind) {
    case 'observe-process':
      switch (action.agentProcessState.status) {
        case 'not-started':
          return '';
        case 'running':
          return 'success';
        case 'error':
          return 'error';
        case 'exited':
          return action.agentProcessState.exitedSuccessfully ? '' : 'error';
      }
      break;
    case 'remove':
      return action.attempt.status === 'error' ? 'error' : '';
    default:
      return action.attempt.status;
  }
}
