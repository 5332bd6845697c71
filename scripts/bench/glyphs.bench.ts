import { onTestFinished } from 'vitest';
import type {} from '../../design/bench/glyphs';
import { openBuiltPage } from '../../e2e/builtPage';
import { measure } from './measure';
import { median } from './median';

const rounds = 15;

measure('Glyphs', async () => {
  const { page, close } = await openBuiltPage('design/bench/glyphs.html');
  onTestFinished(close);
  // Each round is compared with itself: the first ones, and others now and then, take their memory fresh from the
  // system, which doubles the time of the bare markup, too.
  const ratios = [];
  for (let round = 0; round < rounds; round++) {
    const { drawn, bare } = await page.evaluate(() => window.drawGlyphs());
    ratios.push(drawn / bare);
  }
  return [
    {
      what: 'a table of 1,000 rows with five glyphs each, against its bare markup',
      value: median(ratios),
      unit: 'times',
      atMost: 1.5,
    },
  ];
});
