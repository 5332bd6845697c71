import { mkdir, rm } from 'node:fs/promises';
import os from 'node:os';
import path from 'node:path';
import type { RuntimeSettings } from '#common/runtimeSettings';
import type { RuntimeHost } from './runtimeHost';

/** With this variable everything that the application keeps lies below one directory. */
const LUMIO_DATA_DIR_ENV_VAR = 'LUMIO_DATA_DIR';

/** The place that replaces the platform's own, if the user moved them all. */
export function getPlaceInDataDir(
  env: NodeJS.ProcessEnv,
  name: 'home' | 'userData' | 'sessionData',
): string | undefined {
  const dataDir = env[LUMIO_DATA_DIR_ENV_VAR];
  // Terminals start in other directories, where a relative path would lead elsewhere.
  return dataDir ? path.resolve(dataDir, name) : undefined;
}

export function getDataDirs({
  env,
  app,
}: Pick<RuntimeHost, 'env' | 'app'>): Pick<RuntimeSettings, 'homeDir' | 'userDataDir' | 'sessionDataDir'> {
  return {
    homeDir: getPlaceInDataDir(env, 'home') ?? os.homedir(),
    userDataDir: getPlaceInDataDir(env, 'userData') ?? app.userDataDir,
    sessionDataDir: getPlaceInDataDir(env, 'sessionData') ?? app.sessionDataDir,
  };
}

/** Yields an empty directory: a certificate of an earlier run would be taken for one of this run. */
export async function getCertsDir(userDataDir: string): Promise<string> {
  const certsDir = path.resolve(userDataDir, 'certs');
  await rm(certsDir, { recursive: true, force: true });
  await mkdir(certsDir, { recursive: true });
  return certsDir;
}

export async function getKubeConfigsDir(userDataDir: string): Promise<string> {
  const kubeConfigsDir = path.resolve(userDataDir, 'kube');
  await mkdir(kubeConfigsDir, { recursive: true });
  return kubeConfigsDir;
}
