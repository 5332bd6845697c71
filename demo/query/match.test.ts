import { expect, test } from 'vitest';
import type { Resource } from '../world/model';
import { matches } from './match';
import { parseQuery } from './parser';

const healthy = { status: 'healthy', error: '', message: '' } as const;
const database: Resource = {
  kind: 'db',
  name: 'billing "new" \\ old',
  desc: 'Invoices of the north',
  protocol: 'postgres',
  type: 'rds',
  gcpProjectId: '',
  agents: [
    { hostname: 'a', hostId: '1', health: healthy },
    { hostname: 'b', hostId: '2', health: { ...healthy, status: 'unhealthy' } },
  ],
  labels: [
    { name: 'env', value: 'prod' },
    { name: 'team name', value: 'finance' },
  ],
};

test.each([
  ['labels["env"] == "prod"', true],
  ['labels["env"] != "prod"', false],
  ['labels["team name"] == "finance" && labels["env"] == "dev"', false],
  ['labels["missing"] == ""', true],
  ['labels["missing"] != "x"', true],
  ['"prod" == labels["env"]', true],
  // "&&" binds more tightly than "||", whatever comes first.
  ['labels["env"] == "prod" || labels["env"] == "x" && labels["env"] == "y"', true],
  ['(labels["env"] == "prod" || labels["env"] == "x") && labels["env"] == "y"', false],
  ['search("INVOICES", "of the north")', true],
  ['search("invoices", "south")', false],
  ['search("post")&&labels["env"]=="prod"', true],
  ['name == "billing \\"new\\" \\\\ old"', true],
  ['name == "billing"', false],
  ['health.status == "mixed"', true],
  ['(search("billing")) && (health.status == "healthy" || health.status == "unknown")', false],
])('%s is %s', (query, expected) => {
  expect(matches(database, parseQuery(query))).toBe(expected);
});

test.each([
  ['labels["env"] = "prod"', 'unexpected "=" at position 15'],
  ['labels["env"]', 'expected "==" or "!=" at position 14'],
  ['name == "open', 'a text without its closing quote at position 9'],
  ['name == "a" name', 'expected "&&" or "||" at position 13'],
  ['(name == "a"', 'expected ")" at position 13'],
  [
    'size == "a"',
    'expected a text in double quotes, name, health.status, labels["…"] or search("…") at position 1',
  ],
  ['search()', 'expected a text in double quotes at position 8'],
])('%s is refused', (query, problem) => {
  expect(() => parseQuery(query)).toThrow(`Invalid query: ${problem}.`);
});
