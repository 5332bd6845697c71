// What every command here is made of: one step that runs a program and says, in a line, what it is doing.
import { spawnSync } from 'node:child_process';
import { accessSync, constants } from 'node:fs';
import path from 'node:path';
import { fileURLToPath } from 'node:url';

export const projectDir = path.dirname(path.dirname(fileURLToPath(import.meta.url)));

/** A failure that is already worded for the person at the terminal. */
export class StepFailure extends Error {}

/**
 * Runs a program of the project's own packages or of the system, and fails with it. Its output goes straight to the
 * terminal, or with `quiet` only when it fails.
 */
export function run(command, args, { env, quiet = false } = {}) {
  const { status, stdout, stderr } = execute(command, args, {
    env,
    stdio: ['ignore', quiet ? 'pipe' : 'inherit', quiet ? 'pipe' : 'inherit'],
  });
  if (status === 0) return;
  if (quiet) process.stderr.write(`${stdout}${stderr}`);
  throw new StepFailure(`"${[command, ...args].join(' ')}" failed.`);
}

/** Runs a program and leaves it to the caller what its end means. */
export function execute(command, args, { env = {}, stdio = ['ignore', 'inherit', 'inherit'] } = {}) {
  const result = spawnSync(command, args, {
    cwd: projectDir,
    stdio,
    encoding: 'utf8',
    maxBuffer: Infinity,
    env: {
      ...process.env,
      PATH: `${path.join(projectDir, 'node_modules', '.bin')}${path.delimiter}${process.env.PATH}`,
      ...env,
    },
    shell: process.platform === 'win32',
  });
  if (result.error) throw new StepFailure(`Could not run ${command}: ${result.error.message}`);
  return result;
}

/** The first of the names that a directory of the PATH holds. */
export function findProgram(names) {
  const folders = (process.env.PATH ?? '').split(path.delimiter);
  return names.flatMap((name) => folders.map((folder) => path.join(folder, name))).find(isExecutable);
}

function isExecutable(file) {
  try {
    accessSync(file, constants.X_OK);
    return true;
  } catch {
    return false;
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
