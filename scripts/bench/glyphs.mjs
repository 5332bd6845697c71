import { openBuiltPage } from '../builtPage.mjs';
import { median } from '../median.mjs';

export const name = 'Glyphs';

const rounds = 15;

export async function measure() {
  const { page, address, close } = await openBuiltPage('design/bench/glyphs.html');
  try {
    await page.goto(address);
    // Each round is compared with itself: the first ones, and others now and then, take their memory fresh from the
    // system, which doubles the time of the bare markup, too.
    const ratios = [];
    for (let round = 0; round < rounds; round++) {
      const { drawn, bare } = await page.evaluate(() => measureOnce());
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
  } finally {
    await close();
  }
}
