import type {} from '../../design/bench/colorMode';
import { openBuiltPage } from './builtPages';
import { measure } from './measure';
import { measureUsualWork } from './usualWork';

const rounds = 11;

measure('Switch of the colour mode, 500 cards on screen', async () => {
  const page = await openBuiltPage('design/bench/colorMode.html');
  let draws = 0;
  const work = await measureUsualWork(page, rounds, async (round) => {
    draws += await page.evaluate((isDark) => window.switchTo(isDark ? 'dark' : 'light'), round % 2 === 0);
  });
  return [
    { what: 'until the new colours are on screen', value: work, unit: 'ms of work', atMost: 140 },
    { what: 'cards rendered again', value: draws, unit: 'cards', atMost: 0 },
  ];
});
