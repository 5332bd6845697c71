import type { FileStorage } from '#src/services/fileStorage/fileStorage';

const APP_UPDATER_STATE_KEY = 'appUpdater';

type AppUpdaterState = {
  /** The cluster that the user chose to decide about updates; empty when none is chosen. */
  managingClusterUri: string;
};

export type AppUpdaterStorage = {
  get(): AppUpdaterState;
  /** A field without a value is removed. */
  put(changes: { [Field in keyof AppUpdaterState]?: AppUpdaterState[Field] | undefined }): void;
};

/** Keeps the updater's part of the application's state. */
export function makeAppUpdaterStorage(storage: Pick<FileStorage, 'get' | 'put'>): AppUpdaterStorage {
  const read = () => Object(storage.get(APP_UPDATER_STATE_KEY));
  return {
    get() {
      const { managingClusterUri } = read();
      return { managingClusterUri: typeof managingClusterUri === 'string' ? managingClusterUri : '' };
    },
    put: (changes) => storage.put(APP_UPDATER_STATE_KEY, { ...read(), ...changes }),
  };
}
