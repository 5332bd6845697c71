import { expect, test } from 'vitest';
import { isolateDirection } from './isolateDirection';

test.each([
  ['web-01', 'web-01'],
  ['عمر', 'عمر'],
  ['web\u202e10', '\u2068web\u202e10\u2069'],
  // Would otherwise leave the isolation and turn what follows.
  ['web\u2069\u202e10', '\u2068\u2068web\u2069\u202e10\u2069'],
])('%j within a text is written as %j', (name, isolated) => {
  expect(isolateDirection(name)).toBe(isolated);
});
