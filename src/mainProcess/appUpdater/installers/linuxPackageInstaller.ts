import { getErrorMessage } from '#common/error';
import { toHexDigits } from '#src/system/downloads/matchesChecksum';
import type { Commands } from './commands';
import type { DownloadedUpdate, Installer } from './installer';

const installCommands = {
  deb: 'apt-get install --yes',
  rpm: 'rpm --upgrade',
} as const;

const changedMessage = 'The update has been changed since it was downloaded, and was not installed.';

type PackageKind = keyof typeof installCommands;

/**
 * Installs a copy that only the administrator can change, if it is what was published: every program of the user can
 * replace the download while the password is typed. File and checksum are arguments, and never part of the script.
 */
const getScript = (kind: PackageKind) => `set -e
folder=$(mktemp -d)
trap 'rm -r "$folder"' EXIT
cp -- "$1" "$folder/update.${kind}"
checksum=$(sha512sum < "$folder/update.${kind}")
if [ "$checksum" != "$2  -" ]; then
  echo '${changedMessage}' >&2
  exit 1
fi
${installCommands[kind]} "$folder/update.${kind}"`;

/** Has the system's package manager install the update, for which it asks for an administrator's password. */
export class LinuxPackageInstaller implements Installer {
  readonly startsApplication = false;

  constructor(
    private readonly kind: PackageKind,
    private readonly commands: Commands,
    private readonly isAdministrator = process.getuid?.() === 0,
  ) {}

  async install({ filePath, update }: DownloadedUpdate): Promise<void> {
    // By its whole path: the user's search path is not for administrators.
    const command = [
      '/bin/sh',
      '-c',
      getScript(this.kind),
      'install-update',
      filePath,
      toHexDigits(update.files[0].sha512),
    ];
    const [program = '', ...args] = this.isAdministrator ? command : ['pkexec', ...command];
    try {
      await this.commands.run(program, args);
    } catch (error) {
      if (getErrorMessage(error).includes(changedMessage)) throw new Error(changedMessage, { cause: error });
      const file = `'${filePath.replaceAll("'", `'\\''`)}'`;
      const advice = `To install the update by hand, run: sudo ${installCommands[this.kind]} ${file}`;
      throw new Error(`${getErrorMessage(error)}\n${advice}`, { cause: error });
    }
  }
}
