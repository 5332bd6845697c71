import type { CallHandlers } from '#src/bridge/node/mainProcessHandlers';

type NodeshareCall = Extract<
  keyof CallHandlers,
  `${string}-nodeshare-${string}` | 'main-process-open-agent-logs-directory'
>;

const isNotAvailable = () => {
  throw new Error('Nodeshare is not available in this version of Varnek Lumio.');
};

/** There is never an agent, nor anything of one, so what ends or removes it has nothing to do. */
export function createNodeshareCalls(): Pick<CallHandlers, NodeshareCall> {
  return {
    'main-process-nodeshare-download-agent': isNotAvailable,
    'main-process-nodeshare-verify-agent': isNotAvailable,
    'main-process-nodeshare-create-agent-config-file': isNotAvailable,
    'main-process-nodeshare-is-agent-config-file-created': () => false,
    'main-process-nodeshare-kill-agent': () => {},
    'main-process-nodeshare-remove-agent-directory': () => {},
    'main-process-try-remove-nodeshare-agent-binary': () => {},
    'main-process-nodeshare-run-agent': isNotAvailable,
    'main-process-open-agent-logs-directory': isNotAvailable,
  };
}
