import { openBuiltPage } from '../builtPage.mjs';

export const name = 'Glyphs';

const rounds = 15;

export async function measure() {
  const { page, address, close } = await openBuiltPage('design/bench/glyphs.html');
  try {
    await page.goto(address);
    const times = [];
    for (let round = 0; round < rounds; round++) times.push(await page.evaluate(() => measureOnce()));
    const drawn = median(times.map((time) => time.drawn));
    const bare = median(times.map((time) => time.bare));
    return [
      {
        what: 'a table of 1,000 rows with five glyphs each, against its bare markup',
        value: drawn / bare,
        unit: 'times',
        atMost: 1.5,
      },
    ];
  } finally {
    await close();
  }
}

function median(values) {
  return values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)];
}
