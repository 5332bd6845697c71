import type { AppConfig } from './config/appConfigSchema';

/** The keys of the application state that the interface may change. */
export const APP_STATE_FIELDS_MODIFIABLE_FROM_RENDERER: readonly string[] = ['state'];

/** The settings that the interface may change. The custom shell is not among them: the main process runs it. */
export const CONFIG_MODIFIABLE_FROM_RENDERER: readonly (keyof AppConfig)[] = [
  'usageReporting.enabled',
  'skipVersionCheck',
];

export function describeReadonlyField(key: string): string {
  return `Could not update "${key}". This field is readonly in the renderer process.`;
}
