import type { PtyCommand } from '#src/bridge/link/ptyCommands';
import type { PtyProcessCreation, PtyServiceClient } from '#src/bridge/page/ptyServiceClient';

/** Starts what terminals run. */
export class TerminalsService {
  constructor(private readonly ptyServiceClient: PtyServiceClient) {}

  createPtyProcess(command: PtyCommand): Promise<PtyProcessCreation> {
    return this.ptyServiceClient.createPtyProcess(command);
  }
}
