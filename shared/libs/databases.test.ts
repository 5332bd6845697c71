import { expect, test } from 'vitest';
import { formatDatabaseInfo } from './databases';

test.each([
  ['rds', 'postgres', 'Amazon RDS PostgreSQL'],
  ['redshift', 'postgres', 'Amazon Redshift'],
  ['mainframe', 'db2', 'mainframe db2'],
  ['__proto__', 'constructor', '__proto__ constructor'],
])('a database of the type "%s" that speaks "%s" is called "%s"', (type, protocol, title) => {
  expect(formatDatabaseInfo(type, protocol).title).toBe(title);
});
