import { expect, test } from 'vitest';
import { isolateDirection } from './isolateDirection';

test.each([
  ['web-01', 'web-01'],
  ['عمر', 'عمر'],
  ['web\u202e10', '\u2068web\u202e10\u2069'],
  // With a single isolation, this name would end it and change the direction of the text after it.
  ['web\u2069\u202e10', '\u2068\u2068web\u2069\u202e10\u2069'],
])('within a text, the name %j is written as %j', (name, isolated) => {
  expect(isolateDirection(name)).toBe(isolated);
});
