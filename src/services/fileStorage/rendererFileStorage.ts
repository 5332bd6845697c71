import { Logger } from '#common/logger';
import {
  APP_STATE_FIELDS_MODIFIABLE_FROM_RENDERER,
  describeReadonlyField,
  type RendererAppStateField,
} from '#common/rendererAccess';
import type { FileStorage } from './fileStorage';

type RendererFileStorage = Pick<FileStorage, 'write'> & {
  put(key: RendererAppStateField, value: unknown): void;
  /** Only logs that this is not allowed: most of the state is not the interface's. */
  replace(): void;
};

/** The application state as the interface may change it; any other change is logged and dropped. */
export function createRendererFileStorage(storage: FileStorage): RendererFileStorage {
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
