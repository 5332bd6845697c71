import rsort from 'semver/functions/rsort';
import * as z from 'zod';
import type { RuntimeSettings } from '#common/runtimeSettings';
import { requestThroughProxy } from '#src/system/downloads/requestThroughProxy';

const releases = z.array(z.object({ version: z.string() }));

type ArchiveFacts = Pick<RuntimeSettings, 'platform' | 'arch'> & { version: string };

/** The application's version; for local builds, the one that the environment names, or else the latest release. */
export async function calculateAgentVersion(
  { appVersion, isLocalBuild }: Pick<RuntimeSettings, 'appVersion' | 'isLocalBuild'>,
  env: NodeJS.ProcessEnv,
  getDownloadAddress: () => Promise<string>,
): Promise<string> {
  if (!isLocalBuild) return appVersion;
  return env.LUMIO_NODESHARE_AGENT_VERSION || (await fetchLatestVarnekRelease(await getDownloadAddress()));
}

export async function fetchLatestVarnekRelease(downloadAddress: string): Promise<string> {
  const url = `${downloadAddress}/varnek?page=0`;
  const response = await requestThroughProxy(url);
  if (!response.ok) throw new Error(`Failed to fetch ${url}. Status code: ${response.status}.`);
  const [latest] = rsort(releases.parse(await response.json()).map(({ version }) => version));
  if (!latest) throw new Error('Failed to read the latest varnek release.');
  return latest;
}

export function createAgentTarballName({ platform, arch, version }: ArchiveFacts): string {
  return `varnek-v${version}-${platform}-${arch === 'x64' ? 'amd64' : arch}-bin.tar.gz`;
}
