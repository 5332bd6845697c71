import { KEY_SCANCODES } from '#common/rdp/keyScancodes';
import type { Logger } from '#design/logger';

/** The scan codes of a key; none, and a warning in the console, for a key that the desktop doesn't know. */
export function getScancodes(code: string, logger: Logger): readonly number[] {
  const scancodes = KEY_SCANCODES.get(code);
  if (!scancodes) logger.warn(`unsupported key code: ${code}`);
  return scancodes ?? [];
}
