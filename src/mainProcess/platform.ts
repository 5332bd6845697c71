import type { Platform } from '#common/runtimeSettings';

/** Every other Unix is treated as Linux. */
export function getPlatform(): Platform {
  return process.platform === 'darwin' || process.platform === 'win32' ? process.platform : 'linux';
}
