import type { ConfigService } from '#common/config/configService';
import { Logger } from '#common/logger';
import type { RuntimeSettings } from '#common/runtimeSettings';
import type { CallHandlers } from '#src/bridge/node/mainProcessHandlers';
import { openPath } from '#src/shell/openExternal';
import type { ShellWindow } from '#src/shell/window';
import { removeDirectory } from '#src/system/removeDirectory';
import { sharePromise } from '#src/system/sharePromise';
import type { LoginGuard } from '../loginGuard/loginGuard';
import { verifyAgent } from './agentBinary';
import { createAgentConfigFile, isAgentConfigFileCreated } from './agentConfigFile';
import { generateAgentConfigPaths, getDownloadDirectory } from './agentPaths';
import type { AgentRunner } from './agentRunner';

type NodeshareCall = Extract<
  keyof CallHandlers,
  `${string}-nodeshare-${string}` | 'main-process-open-agent-logs-directory'
>;

type NodeshareOptions = {
  settings: RuntimeSettings;
  configService: ConfigService;
  window: ShellWindow;
  agentRunner: AgentRunner;
  sharingGuard: LoginGuard;
  /** The maker's download server. */
  getDownloadAddress(): Promise<string>;
};

/** What the interface asks for to share this computer with a cluster. */
export function createNodeshareCalls(options: NodeshareOptions): Pick<CallHandlers, NodeshareCall> {
  const { settings, agentRunner } = options;
  const whenCleared = clearLastDownload(settings);
  return {
    // All clusters share the one program, so whoever asks during a download waits for that.
    'main-process-nodeshare-download-agent': sharePromise(() => whenCleared.then(() => runDownload(options))),
    'main-process-nodeshare-verify-agent': () => verifyAgent(settings.agentBinaryPath),
    // A log-out removes the directory, and must not do so while the configuration is on its way there.
    'main-process-nodeshare-create-agent-config-file': async (agentOptions) => {
      const zeqHome = options.configService.get('zeqHome').value;
      const create = () => createAgentConfigFile(settings, zeqHome, agentOptions);
      await agentRunner.takeTurn(agentOptions.rootClusterUri, create);
      // The user may have logged out while the join token was on its way.
      options.sharingGuard.compare();
    },
    'main-process-nodeshare-is-agent-config-file-created': ({ rootClusterUri }) =>
      isAgentConfigFileCreated(settings, rootClusterUri),
    'main-process-nodeshare-remove-agent-directory': ({ rootClusterUri }) =>
      agentRunner.remove(rootClusterUri),
    'main-process-open-agent-logs-directory': ({ rootClusterUri }) =>
      openPath(generateAgentConfigPaths(settings, rootClusterUri).logsDirectory),
    'main-process-nodeshare-run-agent': ({ rootClusterUri }) => agentRunner.start(rootClusterUri),
    'main-process-nodeshare-kill-agent': ({ rootClusterUri }) => agentRunner.kill(rootClusterUri),
    'main-process-try-remove-nodeshare-agent-binary': () => agentRunner.tryRemoveAgentBinary(),
    'main-process-nodeshare-get-agent-state': ({ rootClusterUri }) => agentRunner.getState(rootClusterUri),
    'main-process-nodeshare-get-agent-logs': ({ rootClusterUri }) => agentRunner.getLogs(rootClusterUri),
  };
}

/** The application may have ended during a download. It starts also when that can't be removed. */
async function clearLastDownload(settings: RuntimeSettings): Promise<void> {
  try {
    await removeDirectory(getDownloadDirectory(settings));
  } catch (error) {
    new Logger('agentDownloader').warn('Could not remove what an earlier download has left', error);
  }
}

/** Most runs of the application need none of this. */
async function runDownload({ settings, window, getDownloadAddress }: NodeshareOptions): Promise<void> {
  const [{ downloadAgent }, { FileDownloader }] = await Promise.all([
    import('./agentDownloader'),
    import('./fileDownloader'),
  ]);
  await downloadAgent(new FileDownloader(window), settings, process.env, getDownloadAddress);
}
