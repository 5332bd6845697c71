import { spawn } from 'node:child_process';
import { text } from 'node:stream/consumers';
import { getFileNameLocale } from './fileNameLocale';
import { findProgram, type Host } from './findProgram';

/** The programs by which a desktop shows a dialog for others. */
export type DialogTool = 'zenity' | 'kdialog' | 'osascript' | 'powershell';

/** A program call; the texts of a dialog are arguments or variables of it, never code. */
export interface DialogCommand {
  args: string[];
  env?: Record<string, string>;
}

/**
 * The exit code that stands for a dismissal, as far as a tool has one for that alone. The scripts for the others print
 * nothing then.
 */
const dismissedCodes: Partial<Record<DialogTool, number>> = { zenity: 10, kdialog: 1 };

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
    // Zenity would end with 1 for its own failures, too.
    env: { ...process.env, ...getFileNameLocale(process), ZENITY_CANCEL: '10', ZENITY_ESC: '10', ...env },
  });
  const close = () => child.kill();
  process.once('exit', close);
  const exit = new Promise<number | null>((resolve) => {
    child.once('exit', resolve);
    child.once('error', () => resolve(null));
  });
  const [code, output] = await Promise.all([exit, text(child.stdout)]);
  process.off('exit', close);
  const answer = output.replace(/\r?\n$/, '');
  if (code === 0) return answer ? { type: 'answered', text: answer } : { type: 'dismissed' };
  return code === dismissedCodes[tool.name] ? { type: 'dismissed' } : { type: 'unavailable' };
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

/** Runs an AppleScript whose texts come in as arguments. Its dialog comes to the front. */
export function appleScript(line: string, ...texts: string[]): DialogCommand {
  const lines = [
    'on run argv',
    'tell me to activate',
    'try',
    line,
    // The number of a dismissal.
    'on error number -128',
    'return ""',
    'end try',
    'end run',
  ];
  return { args: [...lines.flatMap((part) => ['-e', part]), ...texts] };
}

/**
 * Runs a PowerShell script whose texts come in as variables of its environment. It shows its dialog to `$owner`, which
 * brings it to the front, and answers with `$answer`: PowerShell's own output loses the letters that the console lacks.
 */
export function powerShell(script: string, env: Record<string, string>): DialogCommand {
  const lines = [
    "$ErrorActionPreference = 'Stop'",
    'Add-Type -AssemblyName System.Windows.Forms',
    '$owner = New-Object Windows.Forms.Form -Property @{ TopMost = $true }',
    script,
    '$bytes = [Text.Encoding]::UTF8.GetBytes("$answer")',
    '[Console]::OpenStandardOutput().Write($bytes, 0, $bytes.Length)',
  ];
  return { args: ['-NoProfile', '-STA', '-Command', lines.join('; ')], env };
}
