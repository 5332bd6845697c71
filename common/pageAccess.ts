import type { AppConfig } from './config/appConfigSchema';
import type { ConfigService } from './config/configService';

/** The keys of the application state that the interface may change. */
export const APP_STATE_FIELDS_MODIFIABLE_FROM_RENDERER = ['state'] as const;

export type PageAppStateField = (typeof APP_STATE_FIELDS_MODIFIABLE_FROM_RENDERER)[number];

/** The settings that the interface may change. The custom shell is not among them: the main process runs it. */
export const CONFIG_MODIFIABLE_FROM_RENDERER = [
  'usageReporting.enabled',
  'skipVersionCheck',
] as const satisfies readonly (keyof AppConfig)[];

export type PageConfigKey = (typeof CONFIG_MODIFIABLE_FROM_RENDERER)[number];

/** The settings service for the interface, which may change only some settings. */
export type PageConfigService = Omit<ConfigService, 'set'> & {
  set<Key extends PageConfigKey>(key: Key, value: AppConfig[Key]): void;
};

export function describeReadonlyField(key: string): string {
  return `Could not update "${key}". This field is readonly in the renderer process.`;
}
