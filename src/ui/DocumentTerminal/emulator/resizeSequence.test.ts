import { expect, test } from 'vitest';
import { getRequestedSize } from './resizeSequence';

test.each([
  [[8, 30, 100], { rows: 30, cols: 100 }],
  [[8, 2147483647, 100], undefined],
  [[8, 30, 2147483647], undefined],
  [[8], undefined],
  [[8, 30], undefined],
  [[8, 0, 100], undefined],
  [[8, -1, 100], undefined],
  [[8, [30], 100], undefined],
])('the requested size in %j is %j', (params, size) => {
  expect(getRequestedSize(params)).toEqual(size);
});
