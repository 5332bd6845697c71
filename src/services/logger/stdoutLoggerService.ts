import type { LoggerService } from '#common/logger';
import { createLogSink } from './logSink';

/** For child processes: prints each entry on standard output, which the parent stores in the child's log file. */
export function createStdoutLoggerService(): LoggerService {
  return {
    createLogger: (context = 'default') =>
      createLogSink((level, text) => console.log(`[${context}] ${level}: ${text}`)),
  };
}
