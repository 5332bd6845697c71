import type {} from '../../design/bench/glyphs';
import { openBuiltPage } from './builtPages';
import { compare } from './compare';
import { measure } from './measure';

const rounds = 31;

measure('Glyphs', async () => {
  const page = await openBuiltPage('design/bench/glyphs.html');
  const ratio = await compare(
    rounds,
    () => page.evaluate(() => window.drawGlyphs()),
    () => page.evaluate(() => window.drawMarkup()),
  );
  return [
    {
      what: 'a table of 1,000 rows with five glyphs each, against its bare markup',
      value: ratio,
      unit: '×',
      atMost: 1.5,
    },
  ];
});
