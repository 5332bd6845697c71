import type { ResourceIconName } from '#design/ResourceIcon';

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
  return iconNames[protocol] ?? 'database';
}
