import type { AppConfig } from './appConfigSchema';

export type ConfigEntry<Key extends keyof AppConfig> = {
  value: AppConfig[Key];
  /** `isStored` is true for a value that the user has set, and false for a default. */
  metadata: { isStored: boolean };
};

/** Every setting. */
export type ConfigEntries = { [Key in keyof AppConfig]: ConfigEntry<Key> };

export type ConfigIssue = {
  /** The first element is the key of the setting. */
  path: string[];
  message: string;
  input: unknown;
  code: string;
};

/** Why the stored settings, or some of them, are not in effect. */
export type ConfigError =
  { source: 'file-loading'; error: Error } | { source: 'validation'; errors: ConfigIssue[] };

export type ConfigService = {
  get<Key extends keyof AppConfig>(key: Key): ConfigEntry<Key>;
  set<Key extends keyof AppConfig>(key: Key, value: AppConfig[Key]): void;
  getConfigError(): ConfigError | undefined;
};
