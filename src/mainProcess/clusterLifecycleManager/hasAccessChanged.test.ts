import { expect, test } from 'vitest';
import { LoggedInUser } from '#gen/varnek/lib/orvane/v1/cluster';
import { hasAccessChanged } from './hasAccessChanged';

const ines = { name: 'ines', roles: ['access', 'editor'], activeRequests: ['1'] };

test.each<[string, Partial<LoggedInUser> | undefined, boolean]>([
  ['another order and repetitions', { ...ines, roles: ['editor', 'access', 'editor'] }, false],
  ['a role more', { ...ines, roles: ['access', 'editor', 'admin'] }, true],
  ['another role in place of one', { ...ines, roles: ['access', 'admin'] }, true],
  ['a dropped request', { ...ines, activeRequests: [] }, true],
  ['another user', { ...ines, name: 'tom' }, true],
  ['a user without a name', { ...ines, name: '' }, false],
  ['nobody', undefined, false],
])('%s', (_change, other, expected) => {
  const before = LoggedInUser.create(ines);
  const after = other && LoggedInUser.create(other);
  expect(hasAccessChanged(before, after)).toBe(expected);
  expect(hasAccessChanged(after, before)).toBe(expected);
});
