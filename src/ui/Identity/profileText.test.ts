import { expect, test } from 'vitest';
import { LoggedInUser } from '#gen/varnek/lib/orvane/v1/cluster';
import { getSubtitle, toWellFormattedConnectionError } from './profileText';

test('a profile says how the user stands with its cluster', () => {
  const ines = LoggedInUser.create({ name: 'ines' });
  expect([
    getSubtitle(undefined),
    getSubtitle({ connected: true, loggedInUser: LoggedInUser.create() }),
    getSubtitle({ connected: false, loggedInUser: ines }),
    getSubtitle({ connected: true, loggedInUser: ines }),
  ]).toEqual(['In history', 'Not logged in', 'ines · Session expired', 'ines']);
});

test.each([
  ['trace:\r\n  could not reach the proxy  \n', 'Could not reach the proxy'],
  ['', ''],
])('of the error %j people read %j', (error, text) => {
  expect(toWellFormattedConnectionError(error)).toBe(text);
});
