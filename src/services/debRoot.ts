import { existsSync, readFileSync } from 'node:fs';
import path from 'node:path';

/**
 * The directory in which a run from the sources acts as an installed Debian package: it installs its updates there, and
 * reports the version that was installed last.
 */
export function getDebRoot({ LUMIO_DEB_ROOT }: NodeJS.ProcessEnv): string | undefined {
  return LUMIO_DEB_ROOT ? path.resolve(LUMIO_DEB_ROOT) : undefined;
}

/** The version of the application's package below the directory, as the package manager has recorded it. */
export function readDebRootVersion(env: NodeJS.ProcessEnv): string | undefined {
  const root = getDebRoot(env);
  const status = root && path.join(root, 'var/lib/dpkg/status');
  if (!status || !existsSync(status)) return undefined;
  return /^Package: varnek-lumio\n(?:.+\n)*?Version: (.+)$/m.exec(readFileSync(status, 'utf8'))?.[1];
}
