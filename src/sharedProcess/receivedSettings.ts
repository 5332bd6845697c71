import type { RuntimeSettings } from '#common/runtimeSettings';

const ARGUMENT = '--runtimeSettingsJson=';

/** The main process hands its settings over on the command line. */
export function getRuntimeSettings([, , argument]: string[]): RuntimeSettings {
  const json = argument?.startsWith(ARGUMENT) && argument.slice(ARGUMENT.length);
  if (!json) throw new Error('Provide process runtime settings');
  return JSON.parse(json);
}
