import { expect, test } from 'vitest';
import type { AppUpdateInfo } from '#common/appUpdate';
import { Logger } from '#common/logger';
import type { Installation } from '#common/runtimeSettings';
import type { Commands } from './commands';
import { createInstaller } from './createInstaller';
import type { NextStep } from './installer';
import { LinuxPackageInstaller } from './linuxPackageInstaller';

Logger.init({ createLogger: () => ({ error() {}, warn() {}, info() {} }) });

const update: AppUpdateInfo = {
  version: '18.4.1',
  url: '',
  sha512: '',
  isAdminRightsRequired: false,
  requiresUacPrompt: false,
};

type Scope = 'user' | 'machine' | 'machine, by variables';

/** Installs an update while the commands with the given words fail, and gives all commands and failures. */
async function install(
  installation: Installation,
  {
    scope = 'user',
    next = 'restart',
    failures = {},
  }: { scope?: Scope; next?: NextStep; failures?: Record<string, Error> } = {},
): Promise<string[]> {
  const record: string[] = [];
  const note = async (...words: string[]) => {
    const command = words.join(' ');
    record.push(command);
    const failure = Object.entries(failures).find(([part]) => command.startsWith(part));
    if (failure) throw failure[1];
  };
  const commands: Commands = {
    run: (command, args, env) => note(command, ...args, ...(env ? [`with ${JSON.stringify(env)}`] : [])),
    start: (command, args) => note('start', command, ...args),
    open: (filePath) => note('open', filePath),
  };
  const rights = {
    isAdminRightsRequired: scope !== 'user',
    requiresUacPrompt: scope === 'machine, by variables',
  };
  const report = (error: unknown) => record.push(`reported: ${error}`);
  await createInstaller(installation, 'zeq.exe', commands)
    .install({ filePath: 'setup', update: { ...update, ...rights } }, next, report)
    .catch((error) => record.push(`failed: ${error}`));
  return record;
}

const withCode = (code: string) => Object.assign(new Error(code), { code });

test('on Windows the installation that runs is the one that is updated', async () => {
  const windows: Installation = { kind: 'nsis', resourcesPath: 'C:\\Lumio' };
  const user = 'start setup --updated /currentuser';
  const elevated = 'start C:\\Lumio\\elevate.exe setup --updated /allusers --force-run';
  const service =
    'zeq.exe lumio-updater install-update --path=setup --update-version=18.4.1 --force-run with {"VARNEK_TOOLS_VERSION":"off"}';

  expect(await install(windows)).toEqual([`${user} --force-run`]);
  expect(await install(windows, { next: 'quit' })).toEqual([`${user} /S`]);
  expect(await install(windows, { failures: { [user]: withCode('EACCES') } })).toEqual([
    `${user} --force-run`,
    'start C:\\Lumio\\elevate.exe setup --updated /currentuser --force-run',
  ]);
  expect(await install(windows, { failures: { [user]: withCode('ENOENT') } })).toEqual([
    `${user} --force-run`,
    'open setup',
  ]);
  expect(await install(windows, { scope: 'machine, by variables' })).toEqual([elevated]);
  expect(await install(windows, { scope: 'machine' })).toEqual([service]);
  const isDown = new Error('failed to ensure service is running');
  expect(await install(windows, { scope: 'machine', failures: { zeq: isDown } })).toEqual([
    service,
    `reported: ${isDown}`,
    elevated,
  ]);
  const isRefused = new Error('the signature is wrong');
  expect(await install(windows, { scope: 'machine', failures: { zeq: isRefused } })).toEqual([
    service,
    `failed: ${isRefused}`,
  ]);
});

test('on macOS a failure leaves the application where it was', async () => {
  const mac: Installation = { kind: 'mac', appPath: '/Applications/Varnek Lumio.app' };
  const workDir = '/Applications/Varnek Lumio.app.update';
  const beginning = [
    `rm -rf ${workDir}`,
    `ditto -x -k setup ${workDir}`,
    `mv ${mac.appPath} ${workDir}/old.app`,
    `mv ${workDir}/Varnek Lumio.app ${mac.appPath}`,
  ];
  expect(await install(mac)).toEqual([...beginning, `rm -rf ${workDir}`]);
  const isEmpty = new Error('No such file');
  expect(await install(mac, { failures: { [`mv ${workDir}/Varnek`]: isEmpty } })).toEqual([
    ...beginning,
    `mv ${workDir}/old.app ${mac.appPath}`,
    `failed: ${isEmpty}`,
  ]);
});

test('on Linux the package manager runs as an administrator, and its failure says what else to do', async () => {
  const record: string[] = [];
  const run = async (command: string, args: string[]) => {
    record.push([command, ...args].join(' '));
    if (args[0] === 'rpm') throw new Error('Request dismissed');
  };
  const commands: Commands = { run, start: run, open: async () => {} };
  const download = { filePath: '/cache/lumio.deb', update };
  await new LinuxPackageInstaller('deb', commands, false).install(download);
  await expect(new LinuxPackageInstaller('rpm', commands, false).install(download)).rejects.toThrow(
    "Request dismissed\nTo install the update by hand, run: sudo rpm --upgrade '/cache/lumio.deb'",
  );
  expect(record).toEqual([
    'pkexec apt-get install --yes /cache/lumio.deb',
    'pkexec rpm --upgrade /cache/lumio.deb',
  ]);
});
