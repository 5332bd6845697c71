import { constants } from 'node:fs';
import { access, stat } from 'node:fs/promises';
import path from 'node:path';

type SearchOptions = {
  /** The value of the search-path variable. */
  searchPath: string;
  platform: NodeJS.Platform;
  /** The endings that Windows tries, as its variable `PATHEXT` lists them. */
  extensions?: string;
};

/** Finds a program as a shell would: a name on the search path, anything with a separator as the path that it is. */
export async function findExecutable(name: string, options: SearchOptions): Promise<string | undefined> {
  const { searchPath, platform, extensions = '.EXE;.CMD;.BAT;.COM' } = options;
  const { delimiter, join } = platform === 'win32' ? path.win32 : path.posix;
  const hasDirectory = platform === 'win32' ? /[\\/]/.test(name) : name.includes('/');
  const directories = hasDirectory ? [''] : searchPath.split(delimiter).filter(Boolean);
  const endings = platform === 'win32' ? ['', ...extensions.split(';')] : [''];

  for (const directory of directories) {
    for (const ending of endings) {
      const candidate = join(directory, name + ending);
      if (await isExecutableFile(candidate)) return candidate;
    }
  }
  return undefined;
}

async function isExecutableFile(filePath: string): Promise<boolean> {
  try {
    await access(filePath, constants.X_OK);
    return (await stat(filePath)).isFile();
  } catch {
    return false;
  }
}
