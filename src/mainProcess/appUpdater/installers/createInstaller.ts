import { assertUnreachable } from '#common/error';
import type { Installation } from '#common/runtimeSettings';
import { type Commands, systemCommands } from './commands';
import { DebRootInstaller } from './debRootInstaller';
import type { Installer } from './installer';
import { LinuxPackageInstaller } from './linuxPackageInstaller';
import { MacInstaller } from './macInstaller';
import { NsisDualModeUpdater } from './nsisDualModeUpdater';

/** The installer for the way in which the running application was installed. */
export function createInstaller(
  installation: Installation,
  zeqPath: string,
  commands: Commands = systemCommands,
): Installer {
  switch (installation.kind) {
    case 'mac':
      return new MacInstaller(installation.appPath, commands);
    case 'nsis':
      return new NsisDualModeUpdater({ zeqPath, resourcesPath: installation.resourcesPath, commands });
    case 'rpm':
      return new LinuxPackageInstaller('rpm', commands);
    case 'deb':
      return installation.root
        ? new DebRootInstaller(installation.root, commands)
        : new LinuxPackageInstaller('deb', commands);
    default:
      return assertUnreachable(installation);
  }
}
