import { expect, test } from 'vitest';
import { getDisplayOrder, sortByDisplayOrder } from './displayOrder';

/** Each letter is a connection, from the oldest to the newest; the capital ones are open. */
function read(letters: string) {
  return [...letters].map((letter) => ({
    id: letter.toLowerCase(),
    connected: letter !== letter.toLowerCase(),
  }));
}

test('a list of connections begins with the open and the newest, and then nothing moves', () => {
  const order = getDisplayOrder(read('aBcDe'));
  expect(order.join('')).toBe('dbeca');

  const later = sortByDisplayOrder(read('AbceFg'), order);
  expect(later.map(({ id }) => id).join('')).toBe('fgbeca');
});
