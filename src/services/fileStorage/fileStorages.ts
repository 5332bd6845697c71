import path from 'node:path';
import { createFileStorage, type FileStorage } from './fileStorage';

export type FileStorages = {
  appStateFileStorage: FileStorage;
  configFileStorage: FileStorage;
  configJsonSchemaFileStorage: FileStorage;
};

/** Opens the three JSON files that the main process keeps in the user's data directory. */
export function createFileStorages(userDataDir: string): FileStorages {
  return {
    appStateFileStorage: createFileStorage({
      filePath: path.join(userDataDir, 'app_state.json'),
      debounceWrites: true,
      discardUpdatesOnLoadError: false,
    }),
    configFileStorage: createFileStorage({
      filePath: path.join(userDataDir, 'app_config.json'),
      debounceWrites: false,
      discardUpdatesOnLoadError: true,
    }),
    configJsonSchemaFileStorage: createFileStorage({
      filePath: path.join(userDataDir, 'schema_app_config.json'),
      debounceWrites: false,
      discardUpdatesOnLoadError: false,
    }),
  };
}
