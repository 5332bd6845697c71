import type { ResourceIconName } from '#design/ResourceIcon';
import { getOwn } from '#shared/libs/getOwn';

const iconNames: Partial<Record<string, ResourceIconName>> = {
  postgres: 'postgres',
  mysql: 'mysqllarge',
  mongodb: 'mongo',
  cockroachdb: 'cockroach',
  snowflake: 'snowflake',
  dynamodb: 'dynamo',
  redis: 'redis',
  oracle: 'oracle',
};

export function getDatabaseIconName(protocol: string): ResourceIconName {
  return getOwn(iconNames, protocol) ?? 'database';
}
