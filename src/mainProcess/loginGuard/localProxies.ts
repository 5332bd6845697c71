import { type RootClusterUri, routing } from '#common/uri/routing';
import type { ITerminalServiceClient } from '#gen/varnek/lib/orvane/v1/terminal_service.client';
import type { Belonging } from './loginGuard';

const LIST_TIMEOUT_MS = 10_000;

/** The daemon's local proxies. Programs that are connected through one go on in the name of the user who opened it. */
export async function findLocalProxies(
  zeqd: ITerminalServiceClient,
  getLastUser: (uri: RootClusterUri) => string,
  reportEnd: (gatewayUri: string) => void,
): Promise<Belonging[]> {
  const { gateways } = (await zeqd.listGateways({ clusterUri: '' }, { timeout: LIST_TIMEOUT_MS })).response;
  return gateways.map(({ uri: gatewayUri, targetUri }) => {
    const rootClusterUri = routing.ensureRootClusterUri(targetUri);
    return {
      rootClusterUri,
      owner: getLastUser(rootClusterUri),
      async end() {
        await zeqd.removeGateway({ gatewayUri });
        reportEnd(gatewayUri);
      },
    };
  });
}
