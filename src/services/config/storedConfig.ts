import * as z from 'zod';
import type { AppConfig, AppConfigSchema } from '#common/config/appConfigSchema';
import type { ConfigIssue } from '#common/config/configService';
import { Logger } from '#common/logger';
import type { FileStorage } from '../fileStorage/fileStorage';

const logger = new Logger('ConfigService');

/** Writes the schema beside the settings, where editors find it and use it to check and complete the file. */
export function updateJsonSchema(
  schema: AppConfigSchema,
  configFile: FileStorage,
  jsonSchemaFile: FileStorage,
): void {
  jsonSchemaFile.replace(z.toJSONSchema(schema, { target: 'draft-7', io: 'input' }));
  const schemaName = jsonSchemaFile.getFileName();
  if (configFile.get('$schema') !== schemaName) configFile.put('$schema', schemaName);
}

/** Reads the settings. An invalid one is reported and replaced by its default, but stays in the file. */
export function validateStoredConfig(
  schema: AppConfigSchema,
  configFile: FileStorage,
): { storedConfig: Record<string, unknown>; appConfig: AppConfig; issues: ConfigIssue[] } {
  const storedConfig = { ...configFile.get() };
  const result = schema.safeParse(storedConfig, { reportInput: true });
  if (result.success) return { storedConfig, appConfig: result.data, issues: [] };

  const issues = result.error.issues.map(({ path, message, input, code }) => ({
    path: path.map(String),
    message,
    input,
    code,
  }));
  for (const { path, message } of issues) {
    logger.info(`Invalid config key, error: ${message} at ${path.join('.')}`);
    delete storedConfig[path[0] ?? ''];
  }
  const validResult = schema.safeParse(storedConfig);
  if (!validResult.success) {
    throw new Error(`Re-parsing config file failed \n${z.prettifyError(validResult.error)}`);
  }
  return { storedConfig, appConfig: validResult.data, issues };
}
