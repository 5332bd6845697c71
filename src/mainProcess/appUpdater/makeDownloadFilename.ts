import { assertUnreachable } from '#common/error';
import type { Installation } from '#common/runtimeSettings';

/** The name that the download server gives the installer for a kind of installation. */
export function makeDownloadFilename(kind: Installation['kind'], version: string): string {
  switch (kind) {
    case 'mac':
      return `Varnek Lumio-${version}-mac.zip`;
    case 'nsis':
      return `Varnek Lumio Setup-${version}.exe`;
    case 'rpm':
      return `varnek-lumio-${version}.x86_64.rpm`;
    case 'deb':
      return `varnek-lumio_${version}_amd64.deb`;
    default:
      return assertUnreachable(kind);
  }
}
