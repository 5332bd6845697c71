import { readFileSync } from 'node:fs';
import { ClientVersionStatus } from '#gen/varnek/lib/orvane/v1/auth_settings';
import { readDebRootVersion } from '#src/services/debRoot';

/** The daemon is shipped with the application and has its version. */
export function readClientVersion(): string {
  const installedVersion = readDebRootVersion(process.env);
  if (installedVersion) return installedVersion;
  const manifest: { version: string } = JSON.parse(
    readFileSync(new URL('../../package.json', import.meta.url), 'utf8'),
  );
  return manifest.version;
}

/** A cluster works with clients of its own major version and of the one before. */
export function compareVersions(client: string, server: string): ClientVersionStatus {
  const behind = majorOf(server) - majorOf(client);
  if (behind < 0) return ClientVersionStatus.TOO_NEW;
  return behind > 1 ? ClientVersionStatus.TOO_OLD : ClientVersionStatus.OK;
}

export function oldestClientOf(server: string): string {
  return `${Math.max(majorOf(server) - 1, 0)}.0.0`;
}

function majorOf(version: string): number {
  return Number.parseInt(version, 10);
}
