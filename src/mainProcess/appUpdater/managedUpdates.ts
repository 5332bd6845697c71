import semver from 'semver';

/** The versions from which on the application updates itself; from an older one there would be no way on. */
const lowestVersions = ['17.7.3', '18.2.0'] as const;

/** The interface tells it by its name. */
export class UnsupportedVersionError extends Error {
  override readonly name = 'UnsupportedVersionError';

  constructor(wantedVersion: string, minVersion: string) {
    super(
      `Varnek Lumio cannot update to version ${wantedVersion}. ` +
        `Managed updates are supported in version ${minVersion} and later.`,
    );
  }
}

export function areManagedUpdatesSupportedInLumio(
  version: string,
): { isSupported: true } | { isSupported: false; minVersion: string } {
  const major = semver.major(version);
  const minVersion = lowestVersions.find((lowest) => semver.major(lowest) === major) ?? lowestVersions[0];
  return semver.gte(version, minVersion) ? { isSupported: true } : { isSupported: false, minVersion };
}

/** A version becomes part of an address and of a command, so nothing else may pass for one. */
export function isStrictVersion(text: string): boolean {
  return /^\d\S*$/.test(text) && semver.valid(text) !== null;
}
