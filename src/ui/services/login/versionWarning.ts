import { type AuthSettings, ClientVersionStatus } from '#gen/varnek/lib/orvane/v1/auth_settings';

/** Returns a warning if this version of the application may not be compatible with the cluster. */
export function getWarning({ clientVersionStatus, versions }: AuthSettings): string | undefined {
  if (!versions) return undefined;
  const { minClient, client, server } = versions;
  switch (clientVersionStatus) {
    case ClientVersionStatus.TOO_OLD:
      return (
        `Minimum Varnek Lumio version supported by the server is ${minClient} but you are using ${client}.\n` +
        `To ensure full compatibility, please upgrade Varnek Lumio to ${minClient} or newer.`
      );
    case ClientVersionStatus.TOO_NEW: {
      const newest = `${getMajorVersion(server)}.x.x`;
      return (
        `Maximum Varnek Lumio version supported by the server is ${newest} but you are using ${client}.\n` +
        `To ensure full compatibility, please downgrade Varnek Lumio to ${newest}.`
      );
    }
    default:
      return undefined;
  }
}

function getMajorVersion(version: string): string {
  return version.split('.', 1).join();
}
