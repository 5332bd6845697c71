/** The state of the agent process that shares this computer with one root cluster. */
export type AgentProcessState =
  | { status: 'not-started' }
  | { status: 'running' }
  | { status: 'error'; message: string }
  | {
      status: 'exited';
      code: number | null;
      signal: string | null;
      exitedSuccessfully: boolean;
      /** The last lines of its output, when it ended with a failure. */
      logs?: string;
    };
