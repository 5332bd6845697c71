import { Logger } from '#common/logger';
import { APP_STATE_FIELDS_MODIFIABLE_FROM_RENDERER, describeReadonlyField } from '#common/rendererAccess';
import type { FileStorage } from './fileStorage';

/** The application state as the interface may use it; a change that it may not make is logged and dropped. */
export function createRendererFileStorage(storage: FileStorage): FileStorage {
  const logger = new Logger('FileStorage');
  return {
    ...storage,
    put(key, value) {
      if (APP_STATE_FIELDS_MODIFIABLE_FROM_RENDERER.includes(key)) storage.put(key, value);
      else logger.error(describeReadonlyField(key));
    },
    replace() {
      logger.error('Replacing state is not allowed in the renderer process.');
    },
  };
}
