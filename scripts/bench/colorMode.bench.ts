import { onTestFinished } from 'vitest';
import type {} from '../../design/bench/colorMode';
import { openBuiltPage } from '../../e2e/builtPage';
import { measure } from './measure';
import { median } from './median';

const rounds = 7;

measure('Switch of the colour mode, 500 cards on screen', async () => {
  const { page, close } = await openBuiltPage('design/bench/colorMode.html');
  onTestFinished(close);
  const switches = [];
  for (let round = 0; round < rounds; round++) {
    const isDark = round % 2 === 0;
    switches.push(await page.evaluate((isDark) => window.switchTo(isDark ? 'dark' : 'light'), isDark));
  }
  return [
    {
      what: 'until the new colours are on screen',
      value: median(switches.map(({ duration }) => duration)),
      unit: 'ms',
      atMost: 100,
    },
    {
      what: 'cards drawn again',
      value: Math.max(...switches.map(({ draws }) => draws)),
      unit: 'cards',
      atMost: 0,
    },
  ];
});
