import { accessSync, constants, lstatSync, statSync } from 'node:fs';
import path from 'node:path';

type SearchOptions = {
  /** The value of the search-path variable. */
  searchPath: string;
  platform: NodeJS.Platform;
};

/** All that Windows starts by itself. Beside "client.cmd" there can be a "client" for Unix shells, which it doesn't. */
const windowsEndings = ['.com', '.exe', '.bat', '.cmd'];

/**
 * Finds a program as a shell would: a name on the search path, anything with a separator as the path that it is. It
 * does not wait: at the start, answers would queue behind the loading of the program.
 */
export function findExecutable(name: string, options: SearchOptions): string | undefined {
  const { searchPath, platform } = options;
  const isWindows = platform === 'win32';
  const { delimiter, extname, join } = isWindows ? path.win32 : path.posix;
  const hasDirectory = isWindows ? /[\\/]/.test(name) : name.includes('/');
  // Windows' own shell takes directories in quotes, too.
  const listed = isWindows ? searchPath.replaceAll('"', '') : searchPath;
  const directories = hasDirectory ? [''] : listed.split(delimiter).filter(Boolean);
  const isWholeName = !isWindows || windowsEndings.includes(extname(name).toLowerCase());
  const endings = isWholeName ? [''] : windowsEndings;

  for (const directory of directories) {
    for (const ending of endings) {
      const candidate = join(directory, name + ending);
      if (isExecutableFile(candidate, platform)) return candidate;
    }
  }
  return undefined;
}

function isExecutableFile(filePath: string, platform: NodeJS.Platform): boolean {
  try {
    // Programs from its store are links that Windows starts and doesn't let anybody follow.
    if (platform === 'win32') return !lstatSync(filePath).isDirectory();
    accessSync(filePath, constants.X_OK);
    return statSync(filePath).isFile();
  } catch {
    return false;
  }
}
