import type { ConfigService } from '#common/config/configService';
import type { RuntimeSettings } from '#common/runtimeSettings';
import { Struct } from '#gen/google/protobuf/struct';
import { PtyHostService } from '#gen/varnek/web/orvane/ptyhost/v1/pty_host_service';
import { PtyHostServiceClient } from '#gen/varnek/web/orvane/ptyhost/v1/pty_host_service.client';
import { createTransport, type LocalClient } from '#src/services/grpcClient';
import type { Channel } from '../../link/channel';
import type { CreatedPtyProcess, PtyCommand, WindowsPty } from '../../link/ptyCommands';
import { getMethod } from '../../link/serviceCalls';
import { joinCall, startCall } from '../forwardedCalls';
import { buildPtyOptions, type PtyConfigOptions, type PtyProcessOptions } from './ptyOptions';
import { getWindowsPty } from './windowsPty';

const managePtyProcess = getMethod(PtyHostService, 'ManagePtyProcess');

/** Creates the terminals' processes on the pty host and joins each with the page. */
export class PtyService {
  private readonly ptyHost: PtyHostServiceClient;

  constructor(
    private readonly client: LocalClient,
    private readonly settings: RuntimeSettings,
    private readonly config: ConfigService,
  ) {
    this.ptyHost = new PtyHostServiceClient(createTransport(client));
  }

  /**
   * The channel first carries a `CreatedPtyProcess`, then the events of the pseudo-terminal. The process ends with
   * the channel, also when the page went away while the process was being created.
   */
  async servePtyProcess(command: PtyCommand, channel: Channel): Promise<void> {
    const windowsPty = getWindowsPty(this.settings);
    const options = this.readConfig(windowsPty);
    const { processOptions, shell, creationStatus } = await buildPtyOptions(this.settings, options, command);
    const ptyId = await this.registerProcess(processOptions);

    const call = startCall(this.client, managePtyProcess, channel, { meta: { ptyId } });
    if (channel.isClosed) {
      call.on('error', () => {}).end();
      return;
    }
    const created: CreatedPtyProcess = { ptyId, creationStatus, shell, windowsPty };
    channel.send(created);
    joinCall(call, channel, managePtyProcess);
  }

  /** Read for each terminal: a changed setting applies to the next one. */
  private readConfig(windowsPty: WindowsPty | undefined): PtyConfigOptions {
    return {
      ssh: {
        noResume: this.config.get('ssh.noResume').value,
        forwardAgent: this.config.get('ssh.forwardAgent').value,
      },
      customShellPath: this.config.get('terminal.customShell').value,
      zeqHome: this.config.get('zeqHome').value,
      windowsPty,
      setVarnekAuthServerEnvVar: this.config.get('terminal.setVarnekAuthServerEnvVar').value,
    };
  }

  private async registerProcess(options: PtyProcessOptions): Promise<string> {
    const { response } = await this.ptyHost.createPtyProcess({
      path: options.path,
      args: options.args,
      cwd: options.cwd ?? '',
      env: Struct.fromJson(options.env),
      initMessage: options.initMessage ?? '',
      useConpty: options.useConpty ?? false,
    });
    return response.id;
  }
}
