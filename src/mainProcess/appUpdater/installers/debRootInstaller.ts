import { appendFile, mkdir } from 'node:fs/promises';
import path from 'node:path';
import type { Commands } from './commands';
import type { DownloadedUpdate, Installer } from './installer';

/** Installs a Debian package below a directory, which needs no administrator and leaves the system alone. */
export class DebRootInstaller implements Installer {
  readonly startsApplication = false;

  constructor(
    private readonly root: string,
    private readonly commands: Commands,
  ) {}

  async install({ filePath }: DownloadedUpdate): Promise<void> {
    const database = path.join(this.root, 'var/lib/dpkg');
    for (const name of ['info', 'updates']) await mkdir(path.join(database, name), { recursive: true });
    await appendFile(path.join(database, 'status'), '');
    await this.commands.run('dpkg', [
      `--root=${this.root}`,
      `--log=${path.join(database, 'log')}`,
      '--force-not-root',
      '--force-bad-path',
      '--install',
      filePath,
    ]);
  }
}
