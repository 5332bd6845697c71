import type { Gateway } from '#gen/varnek/lib/orvane/v1/gateway';
import type { PtyCommand } from '#src/bridge/link/ptyCommands';
import type { ClustersService } from '../clusters/clustersService';
import { getCliCommandArgs, getCliCommandEnv } from '../clusters/gatewayCommand';
import type { TerminalDocument } from './terminalDocument';

/** Returns the command that a tab's terminal runs. Throws if the local proxy that it needs is gone. */
export function createCmd(
  clustersService: Pick<ClustersService, 'findGatewayByConnectionParams'>,
  doc: TerminalDocument,
  proxyHost: string,
  clusterName: string,
): PtyCommand {
  const cluster = { proxyHost, clusterName };
  switch (doc.kind) {
    case 'doc.terminal_shell':
      return { kind: 'pty.shell', ...cluster, cwd: doc.cwd, shellId: doc.shellId ?? '' };
    case 'doc.terminal_zeq_node': {
      const { login, serverId, rootClusterId, leafClusterId } = doc;
      return { kind: 'pty.zeq-login', ...cluster, login, serverId, rootClusterId, leafClusterId };
    }
    case 'doc.gateway_cli_client': {
      const { targetUri, targetUser } = doc;
      const gateway = clustersService.findGatewayByConnectionParams({ targetUri, targetUser });
      const command = gateway?.gatewayCliCommand;
      if (!command) throw new Error(`No gateway found for ${targetUser} on ${targetUri}`);
      return {
        kind: 'pty.gateway-cli-client',
        ...cluster,
        path: command.path,
        args: getCliCommandArgs(command),
        env: getCliCommandEnv(command),
      };
    }
    case 'doc.gateway_kube': {
      const { targetUri, shellId = '' } = doc;
      const gateway = clustersService.findGatewayByConnectionParams({ targetUri });
      if (!gateway) throw new Error(`No gateway found for ${targetUri}`);
      const env = gateway.gatewayCliCommand ? getCliCommandEnv(gateway.gatewayCliCommand) : {};
      if (!env.KUBECONFIG) throw new Error(`No KUBECONFIG provided for gateway ${targetUri}`);
      return { kind: 'pty.shell', ...cluster, env, initMessage: getKubeWelcome(gateway), shellId };
    }
  }
}

function getKubeWelcome({ targetName }: Gateway): string {
  return [
    `Started a local proxy for Kubernetes cluster "${targetName}".`,
    '',
    'The KUBECONFIG env var can be used with third-party tools as long as the proxy is running.',
    'Close the proxy from Connections in the top left corner or by closing Varnek Lumio.',
    '',
    'Try "kubectl version" to test the connection.',
    '',
  ]
    .map((line) => `${line}\r\n`)
    .join('');
}
