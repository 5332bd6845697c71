import { expect, test } from 'vitest';
import { whenFree } from './whenFree';

test.each([
  ['win32', 'EBUSY', 'done'],
  ['win32', 'ENOSPC', 'ENOSPC'],
  ['linux', 'EBUSY', 'EBUSY'],
] as const)('on %s a change that fails once with %s ends as %s', async (platform, code, end) => {
  let tries = 0;
  const change = async () => {
    tries += 1;
    if (tries === 1) throw Object.assign(new Error(code), { code });
  };
  const outcome = whenFree(change, platform).then(
    () => 'done',
    (error) => error.code,
  );
  expect(await outcome).toBe(end);
});
