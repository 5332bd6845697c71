import { openBuiltPage } from '../builtPage.mjs';
import { median } from '../median.mjs';

export const name = 'Glyphs';

const rounds = 15;

export async function measure() {
  const { page, address, close } = await openBuiltPage('design/bench/glyphs.html');
  try {
    await page.goto(address);
    const times = [];
    for (let round = 0; round < rounds; round++) times.push(await page.evaluate(() => measureOnce()));
    return [
      {
        what: 'a table of 1,000 rows with five glyphs each, against its bare markup',
        value: median(times.map(({ drawn }) => drawn)) / median(times.map(({ bare }) => bare)),
        unit: 'times',
        atMost: 1.5,
      },
    ];
  } finally {
    await close();
  }
}
