import { Logger } from '#common/logger';
import { createStdoutLoggerService } from '#src/services/logger/stdoutLoggerService';
import { getRuntimeSettings } from './receivedSettings';
import { initializeServer } from './server';

const runtimeSettings = getRuntimeSettings(process.argv);
Logger.init(createStdoutLoggerService());

// When the main process is gone nobody reads the log, and each line that fails would be logged again.
process.stdout.on('error', () => {});
const uncaughtExceptionLogger = new Logger('uncaught exception');
process.on('uncaughtException', (error, origin) => uncaughtExceptionLogger.error(origin, error));

void initializeServer(runtimeSettings);
