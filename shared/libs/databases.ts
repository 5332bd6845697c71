import { getOwn } from './getOwn';

/** Names of databases for display. A protocol or type that isn't listed is shown as the cluster names it. */

const protocolNames: Partial<Record<string, string>> = {
  postgres: 'PostgreSQL',
  mysql: 'MySQL/MariaDB',
  mongodb: 'MongoDB',
  sqlserver: 'SQL Server',
  redis: 'Redis',
  oracle: 'Oracle',
  cockroachdb: 'CockroachDB',
  cassandra: 'Cassandra',
  elasticsearch: 'Elasticsearch',
  spanner: 'Spanner',
};

/** The names of services that speak one protocol only. */
const serviceNames: Partial<Record<string, string>> = {
  redshift: 'Amazon Redshift',
  'redshift-serverless': 'Amazon Redshift Serverless',
  elasticache: 'Amazon ElastiCache',
  'elasticache-serverless': 'Amazon ElastiCache Serverless',
  memorydb: 'Amazon MemoryDB',
  keyspace: 'Amazon Keyspaces',
  dynamodb: 'Amazon DynamoDB',
  opensearch: 'Amazon OpenSearch',
  spanner: 'Cloud Spanner',
};

/** Names that are followed by that of the protocol, as in "Amazon RDS PostgreSQL". */
const hostNames: Partial<Record<string, string>> = {
  rds: 'Amazon RDS',
  rdsproxy: 'Amazon RDS Proxy',
  'self-hosted': 'Self-hosted',
  gcp: 'Cloud SQL',
  azure: 'Azure',
};

export function formatProtocol(protocol: string): string {
  return getOwn(protocolNames, protocol) ?? protocol;
}

export function formatDatabaseInfo(type: string, protocol: string) {
  return { type, protocol, title: getTitle(type, protocol) };
}

function getTitle(type: string, protocol: string): string {
  if (protocol === 'snowflake') return 'Snowflake';
  return getOwn(serviceNames, type) ?? `${getOwn(hostNames, type) ?? type} ${formatProtocol(protocol)}`;
}
