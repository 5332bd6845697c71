import { routing } from '#common/uri/routing';
import { ConfigSource } from '#gen/varnek/lib/orvane/auto_update/v1/auto_update_service';
import type { IAutoUpdateService } from '#gen/varnek/lib/orvane/auto_update/v1/auto_update_service.grpc-server';
import { type Calls, leaveOut } from '../daemon/calls';
import { oldestClientOf } from '../daemon/versions';
import type { ProfileStore } from '../profiles/profileStore';
import { findRootCluster } from '../world/world';

/** Tells what is true here: no cluster manages updates, and the settings come from the environment. */
export function makeAutoUpdateService(calls: Calls, profiles: ProfileStore): IAutoUpdateService {
  return {
    getClusterVersions: calls.unary(async () => {
      const clusters = (await profiles.list()).map(({ name }) => ({
        clusterUri: routing.getClusterUri({ rootClusterId: name }),
        version: findRootCluster(name)?.version,
      }));
      return {
        reachableClusters: clusters.flatMap(({ clusterUri, version }) =>
          version
            ? [
                {
                  clusterUri,
                  toolsAutoUpdate: false,
                  toolsVersion: version,
                  minToolsVersion: oldestClientOf(version),
                },
              ]
            : [],
        ),
        unreachableClusters: clusters.flatMap(({ clusterUri, version }) =>
          version ? [] : [{ clusterUri, errorMessage: 'no such host' }],
        ),
      };
    }),
    getConfig: calls.unary(() => ({
      cdnBaseUrl: readSetting('VARNEK_CDN_BASE_URL'),
      toolsVersion: readSetting('FORWARDED_VARNEK_TOOLS_VERSION'),
    })),
    getInstallationMetadata: calls.unary(leaveOut),
  };
}

function readSetting(variable: string) {
  const value = process.env[variable] ?? '';
  return { value, source: value ? ConfigSource.ENV_VAR : ConfigSource.DEFAULT };
}
