import { expect, test } from 'vitest';
import { getFileNameLocale } from './fileNameLocale';

const { PATH } = process.env;

test.runIf(process.platform === 'linux').each([
  [{ LANG: 'C.UTF-8' }, {}],
  [{}, { LC_ALL: 'C.UTF-8' }],
  [
    { LANG: 'C.UTF-8', LC_ALL: 'C' },
    { LC_ALL: 'C.UTF-8', LANGUAGE: 'C' },
  ],
  [{ LC_ALL: 'xx_YY.UTF-8' }, { LC_ALL: 'C.UTF-8', LANGUAGE: 'xx_YY.UTF-8' }],
  [
    { LANG: 'C.UTF-8', LC_TIME: 'xx_YY' },
    { LC_ALL: 'C.UTF-8', LANGUAGE: 'C.UTF-8' },
  ],
])('with %j, file names are read with %j', (env, expected) => {
  expect(getFileNameLocale({ platform: 'linux', env: { PATH, ...env } })).toEqual(expected);
});
