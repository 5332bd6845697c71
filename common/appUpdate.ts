import type { SerializedError } from './serializedError';

/** A step of the application's own update. */
export type AppUpdateEvent =
  { kind: 'checking-for-update' | 'update-not-available' } | { kind: 'error'; error: SerializedError };
