import { openBuiltPage } from '../builtPage.mjs';

export const name = 'Switch of the colour mode, 500 cards on screen';

export async function measure() {
  const { page, address, close } = await openBuiltPage('design/bench/colourMode.html');
  try {
    await page.goto(address);
    const switches = [];
    for (const mode of ['dark', 'light', 'dark', 'light', 'dark', 'light', 'dark']) {
      switches.push(await page.evaluate((next) => window.switchTo(next), mode));
    }
    const durations = switches.map(({ duration }) => duration).sort((a, b) => a - b);
    return [
      {
        what: 'until the new colours are on screen',
        value: durations[3],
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
