import path from 'node:path';
import { CUSTOM_SHELL_ID, type Shell } from '#common/runtimeSettings';

export function makeCustomShellFromPath(binPath: string): Shell {
  const name = path.basename(binPath);
  return { id: CUSTOM_SHELL_ID, binPath, binName: name, friendlyName: name };
}
