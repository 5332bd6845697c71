import { getErrorMessage } from '#common/error';
import type { Commands } from './commands';
import type { DownloadedUpdate, Installer } from './installer';

const installCommands = {
  deb: ['apt-get', 'install', '--yes'],
  rpm: ['rpm', '--upgrade'],
} as const;

/** Has the system's package manager install the update, for which it asks for an administrator's password. */
export class LinuxPackageInstaller implements Installer {
  readonly startsApplication = false;

  constructor(
    private readonly kind: keyof typeof installCommands,
    private readonly commands: Commands,
    private readonly isAdministrator = process.getuid?.() === 0,
  ) {}

  async install({ filePath }: DownloadedUpdate): Promise<void> {
    const command = [...installCommands[this.kind], filePath];
    const [program = '', ...args] = this.isAdministrator ? command : ['pkexec', ...command];
    try {
      await this.commands.run(program, args);
    } catch (error) {
      const advice = `To install the update by hand, run: sudo ${command.slice(0, -1).join(' ')} '${filePath}'`;
      throw new Error(`${getErrorMessage(error)}\n${advice}`, { cause: error });
    }
  }
}
