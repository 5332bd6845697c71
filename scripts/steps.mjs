// What every command here is made of: one step that runs a program and says, in a line, what it is doing.
import { spawnSync } from 'node:child_process';
import path from 'node:path';
import { fileURLToPath } from 'node:url';

export const projectDir = path.dirname(path.dirname(fileURLToPath(import.meta.url)));

/** A failure that is already worded for the person at the terminal. */
export class StepFailure extends Error {}

/** Runs a program of the project's own packages or of the system; its output goes straight to the terminal. */
export function run(command, args, { env = {}, quiet = false } = {}) {
  const result = spawnSync(command, args, {
    cwd: projectDir,
    stdio: quiet ? ['ignore', 'pipe', 'pipe'] : ['ignore', 'inherit', 'inherit'],
    encoding: 'utf8',
    env: {
      ...process.env,
      PATH: `${path.join(projectDir, 'node_modules', '.bin')}${path.delimiter}${process.env.PATH}`,
      ...env,
    },
    shell: process.platform === 'win32',
  });
  if (result.error) throw new StepFailure(`Could not run ${command}: ${result.error.message}`);
  if (result.status !== 0) {
    if (quiet) process.stderr.write(`${result.stdout}${result.stderr}`);
    throw new StepFailure(`"${command} ${args.join(' ')}" failed.`);
  }
}

export function say(text) {
  console.log(`• ${text}`);
}

/** Runs a command's steps and ends the process with a plain sentence when one of them fails. */
export async function main(steps) {
  try {
    await steps();
  } catch (error) {
    console.error(error instanceof StepFailure ? error.message : error);
    process.exit(1);
  }
}
