import { Logger } from '#common/logger';
import type { Shell } from '#common/runtimeSettings';
import {
  GetCwdRequest,
  ManagePtyProcessRequest,
  ManagePtyProcessResponse,
  type PtyEventExit,
  PtyHostService,
} from '#gen/varnek/web/orvane/ptyhost/v1/pty_host_service';
import type { IPtyHostServiceClient } from '#gen/varnek/web/orvane/ptyhost/v1/pty_host_service.client';
import type { Channel } from '../link/channel';
import type { Link } from '../link/link';
import type { FromPage } from '../link/messages';
import type {
  CreatedPtyProcess,
  PtyCommand,
  PtyProcessCreationStatus,
  WindowsPty,
} from '../link/ptyCommands';
import { createServiceClient } from './serviceClient';

export type PtyServiceClient = {
  createPtyProcess(command: PtyCommand): Promise<PtyProcessCreation>;
};

export type PtyProcessCreation = {
  process: PtyProcessHandle;
  creationStatus: PtyProcessCreationStatus;
  shell: Shell;
  windowsPty?: WindowsPty;
};

export function createPtyServiceClient(link: Link<FromPage>): PtyServiceClient {
  const ptyHost = createServiceClient<IPtyHostServiceClient>(link, PtyHostService);

  return {
    createPtyProcess: (command) =>
      new Promise((resolve, reject) => {
        const channel = link.open('create-pty-process', command);
        channel.listen({
          data(created) {
            const { ptyId, ...creation } = created as CreatedPtyProcess;
            const getCwd = async () =>
              (await ptyHost.getCwd(GetCwdRequest.create({ id: ptyId }))).response.cwd;
            resolve({ process: new PtyProcessHandle(ptyId, channel, getCwd), ...creation });
          },
          fail: reject,
        });
      }),
  };
}

/** A terminal's process. Subscribe before `start`: nothing arrives earlier, and nothing is kept for later. */
export class PtyProcessHandle {
  private readonly logger: Logger;
  private readonly dataListeners = new Set<(data: string) => void | Promise<void>>();
  private readonly openListeners = new Set<() => void>();
  private readonly exitListeners = new Set<(event: PtyEventExit) => void>();
  private readonly startErrorListeners = new Set<(message: string) => void>();
  private readonly lossListeners = new Set<() => void>();

  constructor(
    private readonly ptyId: string,
    private readonly channel: Channel,
    /** The process's working directory; empty when it can't be told. */
    readonly getCwd: () => Promise<string>,
  ) {
    this.logger = new Logger(`PtyEventsStreamHandler ${ptyId}`);
    channel.listen({
      data: (message) => this.receive(ManagePtyProcessResponse.fromBinary(message as Uint8Array)),
      fail: (error) => {
        this.logger.error('Lost the process', error);
        for (const notify of [...this.lossListeners]) notify();
      },
    });
  }

  getPtyId(): string {
    return this.ptyId;
  }

  start(columns: number, rows: number): void {
    this.logger.info('Start');
    this.send({ oneofKind: 'start', start: { columns, rows } });
  }

  write(message: string): void {
    this.send({ oneofKind: 'data', data: { message } });
  }

  resize(columns: number, rows: number): void {
    this.send({ oneofKind: 'resize', resize: { columns, rows } });
  }

  /** Ends the process, if it still runs. */
  dispose(): void {
    this.logger.info('Dispose');
    this.channel.end();
  }

  /** The process is slowed down while promises that listeners returned are pending. */
  onData(listener: (data: string) => void | Promise<void>): () => void {
    return subscribe(this.dataListeners, listener);
  }

  onOpen(listener: () => void): () => void {
    return subscribe(this.openListeners, listener);
  }

  onExit(listener: (event: PtyEventExit) => void): () => void {
    return subscribe(this.exitListeners, listener);
  }

  onStartError(listener: (message: string) => void): () => void {
    return subscribe(this.startErrorListeners, listener);
  }

  /** The process can't be reached any more, for example because the pty host has crashed. */
  onLost(listener: () => void): () => void {
    return subscribe(this.lossListeners, listener);
  }

  private send(event: ManagePtyProcessRequest['event']): void {
    this.channel.send(ManagePtyProcessRequest.toBinary({ event }));
  }

  private async receive({ event }: ManagePtyProcessResponse): Promise<void> {
    switch (event.oneofKind) {
      case 'data':
        await Promise.all([...this.dataListeners].map((notify) => notify(event.data.message)));
        break;
      case 'open':
        for (const notify of [...this.openListeners]) notify();
        break;
      case 'exit':
        this.logger.info('On exit', event.exit);
        for (const notify of [...this.exitListeners]) notify(event.exit);
        break;
      case 'startError':
        this.logger.info('On start error', event.startError.message);
        for (const notify of [...this.startErrorListeners]) notify(event.startError.message);
        break;
    }
  }
}

function subscribe<Listener>(listeners: Set<Listener>, listener: Listener): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}
