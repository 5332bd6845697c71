import type { ConfigService } from '#common/config/configService';
import { Logger } from '#common/logger';
import {
  CONFIG_MODIFIABLE_FROM_RENDERER,
  describeReadonlyField,
  type PageConfigService,
} from '#common/pageAccess';

/** The settings as the interface may use them; a change that it may not make is logged and dropped. */
export function createPageConfigService(service: ConfigService): PageConfigService {
  const logger = new Logger('ConfigService');
  return {
    ...service,
    set(key, value) {
      if (CONFIG_MODIFIABLE_FROM_RENDERER.includes(key)) service.set(key, value);
      else logger.error(describeReadonlyField(key));
    },
  };
}
