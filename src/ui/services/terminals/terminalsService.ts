import type { PtyCommand } from '#src/bridge/link/ptyCommands';
import type { PtyProcessCreation, PtyServiceClient } from '#src/bridge/page/ptyServiceClient';

/** Asks the main process for the processes of terminals. */
export class TerminalsService {
  constructor(private readonly ptyServiceClient: PtyServiceClient) {}

  createPtyProcess(command: PtyCommand): Promise<PtyProcessCreation> {
    return this.ptyServiceClient.createPtyProcess(command);
  }
}
