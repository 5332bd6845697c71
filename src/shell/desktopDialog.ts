import { spawn } from 'node:child_process';
import { text } from 'node:stream/consumers';
import { findProgram, type Host } from './findProgram';

/** The programs by which a desktop shows a dialog for others. */
export type DialogTool = 'zenity' | 'kdialog' | 'osascript' | 'powershell';

/** A program call; the texts of a dialog are arguments or variables of it, never code. */
export interface DialogCommand {
  args: string[];
  env?: Record<string, string>;
}

type DialogAnswer = { type: 'answered'; text: string } | { type: 'dismissed' } | { type: 'unavailable' };

/**
 * Runs a dialog of the desktop, where one of its tools is installed and has a display. `LUMIO_DESKTOP_DIALOGS=off`
 * does without them, for whoever has nobody to answer there.
 */
export async function runDesktopDialog(
  getCommand: (tool: DialogTool) => DialogCommand,
): Promise<DialogAnswer> {
  const isOff = process.env.LUMIO_DESKTOP_DIALOGS === 'off';
  const tool = isOff ? undefined : findProgram(getTools(process), process);
  if (!tool) return { type: 'unavailable' };

  const { args, env } = getCommand(tool.name);
  const child = spawn(tool.path, args, {
    stdio: ['ignore', 'pipe', 'ignore'],
    env: { ...process.env, ...env },
  });
  const close = () => child.kill();
  process.once('exit', close);
  const exit = new Promise<number | null>((resolve) => {
    child.once('exit', resolve);
    child.once('error', () => resolve(null));
  });
  const [code, output] = await Promise.all([exit, text(child.stdout)]);
  process.off('exit', close);
  if (code === 0) return { type: 'answered', text: output.replace(/\r?\n$/, '') };
  return code === 1 ? { type: 'dismissed' } : { type: 'unavailable' };
}

function getTools({ platform, env }: Host): DialogTool[] {
  switch (platform) {
    case 'darwin':
      return ['osascript'];
    case 'win32':
      return ['powershell'];
    default: {
      if (!env.DISPLAY && !env.WAYLAND_DISPLAY) return [];
      return env.XDG_CURRENT_DESKTOP === 'KDE' ? ['kdialog', 'zenity'] : ['zenity', 'kdialog'];
    }
  }
}

/** Runs an AppleScript whose texts come in as arguments. */
export function appleScript(lines: string[], ...texts: string[]): DialogCommand {
  const script = ['on run argv', ...lines, 'end run'].flatMap((line) => ['-e', line]);
  return { args: [...script, ...texts] };
}

/** Runs a PowerShell script whose texts come in as variables of its environment. */
export function powerShell(script: string, env: Record<string, string>): DialogCommand {
  const withForms = `Add-Type -AssemblyName System.Windows.Forms; ${script}`;
  return { args: ['-NoProfile', '-STA', '-Command', withForms], env };
}
