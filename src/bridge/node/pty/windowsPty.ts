import type { AppConfig } from '#common/config/appConfigSchema';
import type { RuntimeSettings } from '#common/runtimeSettings';
import type { WindowsPty } from '../../link/ptyCommands';

/** The first Windows build whose ConPTY works reliably. */
const WIN_BUILD_STABLE_CONPTY = 18309;

export function getWindowsPty(
  { platform, osVersion }: Pick<RuntimeSettings, 'platform' | 'osVersion'>,
  backend: AppConfig['terminal.windowsBackend'],
): WindowsPty | undefined {
  if (platform !== 'win32') return undefined;
  const buildNumber = getWindowsBuildNumber(osVersion);
  return { useConpty: backend === 'auto' && buildNumber >= WIN_BUILD_STABLE_CONPTY, buildNumber };
}

function getWindowsBuildNumber(osVersion: string): number {
  return Number(/\d+\.\d+\.(\d+)/.exec(osVersion)?.[1] ?? 0);
}
