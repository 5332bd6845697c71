import { execFile } from 'node:child_process';
import { mkdir, writeFile } from 'node:fs/promises';
import os from 'node:os';
import path from 'node:path';
import { promisify } from 'node:util';

interface SchemeHandler {
  appName: string;
  scheme: string;
  command: string[];
  platform: NodeJS.Platform;
  env: NodeJS.ProcessEnv;
}

/** Registers a program for the links of a scheme, for this user only. */
export async function registerSchemeHandler(handler: SchemeHandler): Promise<void> {
  const { scheme, platform, env } = handler;
  if (platform === 'darwin' || platform === 'win32') {
    throw new Error(`Links of the scheme "${scheme}" are registered by the installer on this system.`);
  }
  const dataHome = env.XDG_DATA_HOME || path.join(os.homedir(), '.local', 'share');
  const folder = path.join(dataHome, 'applications');
  const file = `${scheme}-links.desktop`;
  await mkdir(folder, { recursive: true });
  await writeFile(path.join(folder, file), describeSchemeHandler(handler));
  await promisify(execFile)('xdg-mime', ['default', file, `x-scheme-handler/${scheme}`], { env });
}

/** The desktop entry that names a program for a scheme. */
function describeSchemeHandler({
  appName,
  scheme,
  command,
}: Pick<SchemeHandler, 'appName' | 'scheme' | 'command'>): string {
  return `[Desktop Entry]
Type=Application
Name=${appName}
Exec=${command.map(quote).join(' ')} %u
MimeType=x-scheme-handler/${scheme};
NoDisplay=true
`;
}

/** Desktop entries unescape a value first as text and then as a command line. */
function quote(argument: string): string {
  const quoted = argument.replace(/["`$\\]/g, '\\$&').replaceAll('%', '%%');
  return `"${quoted.replaceAll('\\', '\\\\')}"`;
}
