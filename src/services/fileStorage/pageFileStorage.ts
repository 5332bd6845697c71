import { Logger } from '#common/logger';
import {
  APP_STATE_FIELDS_MODIFIABLE_FROM_RENDERER,
  describeReadonlyField,
  type PageAppStateField,
} from '#common/pageAccess';
import type { FileStorage } from './fileStorage';

type PageFileStorage = Pick<FileStorage, 'write'> & {
  put(key: PageAppStateField, value: unknown): void;
  /** Only logs that this is not allowed: most of the state is not the interface's. */
  replace(): void;
};

/** The application state as the interface may change it; any other change is logged and dropped. */
export function createPageFileStorage(storage: FileStorage): PageFileStorage {
  const logger = new Logger('FileStorage');
  return {
    write: storage.write,
    put(key, value) {
      if (APP_STATE_FIELDS_MODIFIABLE_FROM_RENDERER.includes(key)) storage.put(key, value);
      else logger.error(describeReadonlyField(key));
    },
    replace: () => logger.error('Replacing state is not allowed in the renderer process.'),
  };
}
