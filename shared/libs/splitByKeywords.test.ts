import { expect, test } from 'vitest';
import { splitByKeywords } from './splitByKeywords';

test.each([
  ['north-db-1', [], 'north-db-1'],
  ['north-db-1', [''], 'north-db-1'],
  ['North-DB-1', ['db', 'nor'], '[Nor]th-[DB]-1'],
  ['a.b*c axb', ['a.b', '*'], '[a.b*]c axb'],
  ['payments', ['paym', 'ments', 'x'], '[payments]'],
  ['banana', ['ana'], 'b[anana]'],
  ['İstanbul', ['i'], 'İstanbul'],
  ['x', ['y'.repeat(50_000)], 'x'],
])('%s with the keywords %j is split into %s', (text, keywords, expected) => {
  const parts = splitByKeywords(text, keywords);
  const shown = parts.map(({ start, end, isMatch }) =>
    isMatch ? `[${text.slice(start, end)}]` : text.slice(start, end),
  );
  expect(shown.join('')).toBe(expected);
});
