import type { LoggerService } from '#common/logger';
import type { PageMessages } from './pageMessages';

/** Writes the page's log lines to the same file as those of the bridge. */
export function createPageLoggerService(messages: PageMessages): LoggerService {
  return {
    createLogger(context = 'default') {
      const log =
        (level: 'info' | 'warn' | 'error') =>
        (...args: unknown[]) =>
          messages.notify('log', { context, level, args });
      return { info: log('info'), warn: log('warn'), error: log('error') };
    },
  };
}
