import { openBuiltPage } from '../builtPage.mjs';
import { median } from '../median.mjs';

export const name = 'Switch of the colour mode, 500 cards on screen';

const rounds = 7;

export async function measure() {
  const { page, address, close } = await openBuiltPage('design/bench/colorMode.html');
  try {
    await page.goto(address);
    const switches = [];
    for (let round = 0; round < rounds; round++) {
      switches.push(await page.evaluate((mode) => switchTo(mode), round % 2 === 0 ? 'dark' : 'light'));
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
  } finally {
    await close();
  }
}
